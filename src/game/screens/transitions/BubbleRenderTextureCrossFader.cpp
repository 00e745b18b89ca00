/*
 * Builds a tweener that fades between two sets of cameras by way of two textures. When its
 * sequence starts, the cameras are redirected into new textures that the two images show. SetFade
 * then moves the images' alpha in opposite directions, and the cleanup sends the cameras back to
 * the screen, hides the images and drops the textures. Nothing is redirected before that start, so
 * a tweener can be made ahead of time.
 */
#include "game/screens/transitions/BubbleRenderTextureCrossFader.h"

#include "core/tween/KESTweenSequencer.h"
#include "core/tween/ValueTweeners.h"
#include "platform/draw/Camera.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/RawImage.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleRenderTextureCrossFader);

static void FilmInto(RawImage& image, const BubbleRenderTextureCrossFader::Cameras& cameras, int width,
                     int height)
{
    image.texture = Texture::CreateTarget(width, height);
    image.Object().SetActive(true);
    for (const Ref<Camera>& camera : cameras) {
        camera->target = image.texture;
        camera->Object().SetActive(true);
    }
}

static void ReturnToScreen(const BubbleRenderTextureCrossFader::Cameras& cameras, bool areActive)
{
    for (const Ref<Camera>& camera : cameras) {
        camera->target = nullptr;
        camera->Object().SetActive(areActive);
    }
}

void BubbleRenderTextureCrossFader::Initialize()
{
    // Also the resting state after a fade: the cleanup calls this again so that the images don't
    // cover the screen.
    for (const Ref<RawImage>& image : {fadeInImage, fadeOutImage}) {
        image->color = Color::White().WithAlpha(0);
        image->Object().SetActive(false);
    }
}

TweenerPtr BubbleRenderTextureCrossFader::GetCameraCrossFadeTweener(const Cameras& inCameras,
                                                                    const Cameras& outCameras, float duration,
                                                                    float delay, TweenEasing easing)
{
    const auto sequence = std::make_shared<KESTweenSequencer>();
    sequence->AddTweener(
        KESGenericTweener::Create(Listener<float>(Bind<&BubbleRenderTextureCrossFader::SetFade>(*this)),
                                  {.duration = duration, .easing = easing}));
    // The sets are captured by value, since the caller's vectors may be temporaries, as in the
    // overload for two cameras. They must not overlap: a shared camera would film into the
    // outgoing texture and end up inactive.
    sequence->onSequenceStarted += Listener<>(*this, [this, inCameras, outCameras] {
        // The first incoming camera sets the size of both textures, so inCameras must not be
        // empty.
        const int width = inCameras.front()->PixelWidth();
        const int height = inCameras.front()->PixelHeight();
        FilmInto(*fadeInImage, inCameras, width, height);
        FilmInto(*fadeOutImage, outCameras, width, height);
        // Initialize leaves both images transparent; this makes the outgoing picture opaque at
        // once.
        SetFade(0);
    });
    sequence->onSequenceCleanup += Listener<bool, bool>(*this, [this, inCameras, outCameras](bool, bool) {
        ReturnToScreen(inCameras, true);
        ReturnToScreen(outCameras, false);
        Initialize();
        ClearRenderTextures();
    });
    return std::make_shared<KESSequenceTweener>(sequence, delay);
}

TweenerPtr BubbleRenderTextureCrossFader::GetCameraCrossFadeTweener(Camera& inCamera, Camera& outCamera,
                                                                    float duration, float delay,
                                                                    TweenEasing easing)
{
    return GetCameraCrossFadeTweener(Cameras{inCamera}, Cameras{outCamera}, duration, delay, easing);
}

void BubbleRenderTextureCrossFader::SetFade(float factor)
{
    // The clamp holds an overshooting easing in range: 0.3 gives 0.3 and 0.7, while 1.1 gives 1
    // and 0.
    fadeInImage->color.a = Clamp01(factor);
    fadeOutImage->color.a = 1 - Clamp01(factor);
}

void BubbleRenderTextureCrossFader::ClearRenderTextures()
{
    fadeInImage->texture = fadeOutImage->texture = nullptr;
}

void BubbleRenderTextureCrossFader::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, fadeInImage, fadeOutImage);
}

} // namespace vorpex
