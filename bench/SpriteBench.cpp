// 20,000 small tinted, rotated sprites a frame: our batcher against SDL's renderer on the same driver.
// "CPU" is the main thread's time, the processor's share where a graphics chip draws the pixels. A software
// driver draws them in threads of its own, much the same for everybody; "allThreads" includes that.
#include "platform/base/Random.h"
#include "platform/device/Screen.h"
#include "platform/draw/DrawList.h"
#include "platform/draw/RenderDevice.h"

#include <SDL.h>
#include <benchmark/benchmark.h>

#include <cstdlib>
#include <ctime>

namespace vorpex
{
namespace
{

// Draws one set of sprites in three ways and times each: through DrawList and RenderDevice, with
// one SDL_RenderCopyExF call per sprite, and with a single SDL_RenderGeometry call. All take their
// sprites from Places() and their image from Picture(), and hand one frame's work to Measure as a
// lambda. The two SDL benchmarks share the window, renderer and texture that Rival::Shared() makes
// on first use. Each frame ends with a present and glFinish, so the driver's work falls within the
// timed loop. SDL's video part must be initialised before any of them runs, which main sees to.
constexpr int SPRITE_COUNT = 20000;
constexpr int WIDTH = 1080;
constexpr int HEIGHT = 2160;
constexpr int PICTURE_SIDE = 16;

struct Placed {
    Vector2 center;
    float degrees;
    float side;
    Color color;
};

const std::vector<Placed>& Places()
{
    // Made once, on the first call, which Measure's untimed first frame brings about at the
    // latest. The constant seed gives every benchmark the same sprites, and the braces below fix
    // the order of the random draws, as their elements are evaluated from left to right.
    static const std::vector<Placed> places = [] {
        std::vector<Placed> made;
        Random random(1);
        for (int i = 0; i < SPRITE_COUNT; ++i)
            made.push_back(
                {{random.Range(0.0f, 1.0f * WIDTH), random.Range(0.0f, 1.0f * HEIGHT)},
                 random.Range(0.0f, 360.0f),
                 random.Range(12.0f, 20.0f),
                 {random.Range(0.5f, 1.0f), random.Range(0.5f, 1.0f), 1, random.Range(0.5f, 1.0f)}});
        return made;
    }();
    return places;
}

/// A soft white disc.
PixelImage Picture()
{
    PixelImage image{PICTURE_SIDE, PICTURE_SIDE, {}};
    for (int y = 0; y < PICTURE_SIDE; ++y) {
        for (int x = 0; x < PICTURE_SIDE; ++x) {
            const float distance = Distance({x + 0.5f, y + 0.5f}, {PICTURE_SIDE / 2.0f, PICTURE_SIDE / 2.0f});
            // Opaque inside, with an edge about one pixel wide. Pixel (7, 7) lies 0.7 from the
            // middle: 8 - 0.7 is clamped to 1. Pixel (0, 7) lies 7.52 away and gets an alpha of
            // 0.48; the corner, 10.6 away, gets 0.
            image.pixels.push_back(ToColor32({1, 1, 1, Clamp01(PICTURE_SIDE / 2.0f - distance)}));
        }
    }
    return image;
}

/// Drivers put work off; what a frame costs includes all of it.
void FinishDrawing()
{
    // Looked up once and kept. SDL can only answer after a GL library has been loaded, so the
    // first call has to follow the opening of a window with a context.
    static const auto finish = reinterpret_cast<void (*)()>(SDL_GL_GetProcAddress("glFinish"));
    finish();
}

/// Times frames after a first one, in which drivers compile their shaders.
template <class Frame> void Measure(benchmark::State& state, Frame frame)
{
    frame();
    // std::clock counts the processor time of all threads in the process, so a software driver's
    // drawing threads are included. It starts after the first frame, to cover the same frames as
    // the loop.
    const std::clock_t start = std::clock();
    for (auto _ : state)
        frame();
    const double seconds = static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC;
    // kAvgIterations divides by the number of iterations: 2 s over 400 frames are reported as 5
    // ms.
    state.counters["allThreads"] = benchmark::Counter(seconds * 1000, benchmark::Counter::kAvgIterations);
}

void OurBatcher(benchmark::State& state)
{
    Screen::Set({WIDTH, HEIGHT});
    if (!RenderDevice::Open("Bench", WIDTH, HEIGHT))
        return state.SkipWithError("no OpenGL ES");
    // The library may call this function several times while it settles the number of iterations.
    // The static keeps the context found on the first call, and the next line makes that one
    // current again on each.
    static const SDL_GLContext context = SDL_GL_GetCurrentContext();
    SDL_GL_MakeCurrent(RenderDevice::Window(), context);
    const auto sprite = Sprite::FromTexture(Texture::Create(Picture()), 1);
    // Maps pixels to clip space, which runs from -1 to 1: x = 0 becomes -1, 540 becomes 0 and 1080
    // becomes 1.
    const Affine2D pixelsToClip{2.0f / WIDTH, 0, 0, 2.0f / HEIGHT, -1, -1};
    DrawList list;
    Measure(state, [&] {
        list.Clear();
        // The rectangle lies around the origin, from -8 to 8 for a side of 16, so that the pose
        // turns the sprite about its centre. The list is filled anew in each frame, as that is
        // part of the batcher's cost.
        for (const Placed& placed : Places())
            list.DrawSprite(*sprite, Affine2D::FromPose(placed.center, placed.degrees, {1, 1}),
                            {-placed.side / 2, -placed.side / 2, placed.side, placed.side}, placed.color);
        RenderDevice::BeginFrame();
        RenderDevice::Draw(list, {pixelsToClip});
        RenderDevice::Present();
        FinishDrawing();
    });
}

/// SDL's renderer with our picture in a texture.
struct Rival {
    // Members are initialised in the order of their declaration: the renderer needs the window, so
    // it has to stay below it.
    SDL_Window* window = SDL_CreateWindow("Rival", 0, 0, WIDTH, HEIGHT, SDL_WINDOW_OPENGL);
    SDL_Renderer* renderer = SDL_CreateRenderer(window, DriverIndex(), 0);
    SDL_Texture* texture = nullptr;

    Rival()
    {
        // Leaves `texture` null, which is how both SDL benchmarks notice that any step of the
        // set-up has failed.
        if (!renderer)
            return;
        // SDL reads this hint when it creates a texture, so it must be set before that.
        SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
        PixelImage picture = Picture();
        // The surface borrows the pixels instead of copying them, so `picture` must live until the
        // texture has been made from it. A row has 16 * 4 = 64 bytes.
        SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(
            picture.pixels.data(), PICTURE_SIDE, PICTURE_SIDE, 32, PICTURE_SIDE * 4, SDL_PIXELFORMAT_RGBA32);
        texture = SDL_CreateTextureFromSurface(renderer, surface);
        SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
        SDL_FreeSurface(surface);
    }
    static int DriverIndex()
    {
        for (int i = 0; i < SDL_GetNumRenderDrivers(); ++i) {
            SDL_RendererInfo info;
            if (SDL_GetRenderDriverInfo(i, &info) == 0 && std::string_view(info.name) == "opengles2")
                return i;
        }
        // With -1, SDL_CreateRenderer picks the first driver that supports the flags.
        return -1;
    }
    void Present() const
    {
        SDL_RenderPresent(renderer);
        FinishDrawing();
    }
    static Rival& Shared()
    {
        static Rival rival;
        return rival;
    }
};

void SdlRenderCopyEx(benchmark::State& state)
{
    const Rival& rival = Rival::Shared();
    if (!rival.texture)
        return state.SkipWithError(SDL_GetError());
    Measure(state, [&] {
        SDL_RenderClear(rival.renderer);
        for (const Placed& placed : Places()) {
            const Color32 color = ToColor32(placed.color);
            // SDL wants the corner instead of the centre: centre (100, 200) with side 16 gives
            // (92, 192, 16, 16). The null centre in the call below makes it rotate about the
            // rectangle's middle.
            const SDL_FRect place{placed.center.x - placed.side / 2, placed.center.y - placed.side / 2,
                                  placed.side, placed.side};
            // Tint and alpha are state of the texture, so they must be set again before each
            // sprite's copy.
            SDL_SetTextureColorMod(rival.texture, color.r, color.g, color.b);
            SDL_SetTextureAlphaMod(rival.texture, color.a);
            SDL_RenderCopyExF(rival.renderer, rival.texture, nullptr, &place, placed.degrees, nullptr,
                              SDL_FLIP_NONE);
        }
        rival.Present();
    });
}

void SdlRenderGeometry(benchmark::State& state)
{
    const Rival& rival = Rival::Shared();
    if (!rival.texture)
        return state.SkipWithError(SDL_GetError());
    std::vector<SDL_Vertex> vertices;
    std::vector<int> indices;
    Measure(state, [&] {
        vertices.clear();
        indices.clear();
        for (const Placed& placed : Places()) {
            const Affine2D pose =
                Affine2D::FromPose(placed.center, placed.degrees, {placed.side, placed.side});
            const Color32 c = ToColor32(placed.color);
            const int first = static_cast<int>(vertices.size());
            // Each corner of the unit square also serves as texture coordinate. Moved by half a
            // unit, the square is centred on the origin, and the pose scales it to the sprite's
            // side: -0.5 becomes -8 for a side of 16.
            for (const Vector2 corner : {Vector2{0, 0}, Vector2{0, 1}, Vector2{1, 1}, Vector2{1, 0}}) {
                const Vector2 place = pose.Point(corner - Vector2{0.5f, 0.5f});
                vertices.push_back({{place.x, place.y}, {c.r, c.g, c.b, c.a}, {corner.x, corner.y}});
            }
            // Two triangles share the four vertices. For the second sprite `first` is 4, which
            // gives 4, 5, 6 and 4, 6, 7.
            for (const int i : {0, 1, 2, 0, 2, 3})
                indices.push_back(first + i);
        }
        SDL_RenderClear(rival.renderer);
        SDL_RenderGeometry(rival.renderer, rival.texture, vertices.data(), static_cast<int>(vertices.size()),
                           indices.data(), static_cast<int>(indices.size()));
        rival.Present();
    });
}

BENCHMARK(OurBatcher)->Unit(benchmark::kMillisecond);
BENCHMARK(SdlRenderCopyEx)->Unit(benchmark::kMillisecond);
BENCHMARK(SdlRenderGeometry)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace vorpex

int main(int numArguments, char** arguments)
{
    // The last 0 keeps a driver that the caller has chosen in the environment. It must be set
    // before SDL_Init, which reads it.
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    benchmark::Initialize(&numArguments, arguments);
    SDL_Init(SDL_INIT_VIDEO);
    benchmark::RunSpecifiedBenchmarks();
}
