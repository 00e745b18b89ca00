/*
 * Opens font files, shapes text with HarfBuzz and draws glyphs with FreeType into shared atlas
 * pages as distance fields. FontLoader builds a Font from a description or a bare font file, and
 * ForCharacter chooses among the loaded fonts. Shape yields glyph numbers and positions in em;
 * PictureOf takes such a number and makes its picture on first use. Both libraries read the same
 * mapped file, which Face keeps open for as long as they need it.
 */
#include "platform/text/Font.h"

#include "platform/base/AssetFiles.h"
#include "platform/draw/Material.h"
#include "platform/scene/AssetText.h"
#include "platform/text/GlyphOutline.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_MULTIPLE_MASTERS_H
#include FT_OUTLINE_H
#include <hb.h>

#include <cmath>
#include <optional>
#include <unordered_map>

namespace vorpex
{
namespace
{

constexpr int PAGE_SIDE = 1024;

// Made on first use and shared by all faces. Should the start fail, it stays null and opening a
// face fails in turn.
FT_Library FreeType()
{
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return library;
}

int fallbacksVersion = 0;

// Inside a function, so that the list exists as soon as anything asks for it, even during
// start-up.
std::vector<std::shared_ptr<Font>>& MutableFallbacks()
{
    static std::vector<std::shared_ptr<Font>> fonts;
    return fonts;
}

} // namespace

/// The open font file and the pictures made from it so far.
struct Font::Face {
    /// The file is mapped, not read: of 20 MB for Chinese, only the letters in use take memory.
    Face(const Path& path, int index) : file(hb_blob_create_from_file(path.c_str()))
    {
        unsigned size = 0;
        const auto* data = reinterpret_cast<const FT_Byte*>(hb_blob_get_data(file, &size));
        // FreeType doesn't copy the data, so the blob has to outlive the face.
        if (FT_New_Memory_Face(FreeType(), data, static_cast<FT_Long>(size), index, &shapes) != 0)
            shapes = nullptr;
        // Leaving early keeps `shaper` null, which is what IsUsable tests. A face that has only
        // bitmaps is still released by the destructor.
        if (!shapes || !FT_IS_SCALABLE(shapes))
            return;
        hb_face_t* face = hb_face_create(file, static_cast<unsigned>(index));
        shaper = hb_font_create(face); // measures in font units
        // The font holds its own reference to the face; this gives up ours.
        hb_face_destroy(face);
    }
    Face(const Face&) = delete;
    ~Face()
    {
        hb_font_destroy(shaper);
        if (shapes)
            FT_Done_Face(shapes);
        // Last, because the two objects above read from this memory.
        hb_blob_destroy(file);
    }
    bool IsUsable() const { return shaper != nullptr; }

    /// In a file with all weights, weight is the first axis. Other files stay as they are.
    void SetBoldness(float boldness)
    {
        // FreeType takes the value in 16.16 fixed point: 400 becomes 26214400.
        FT_Fixed axis = std::lround(boldness * 0x10000);
        if (FT_Set_Var_Design_Coordinates(shapes, 1, &axis) != 0)
            return;
        // HarfBuzz must get the same weight, or the advances wouldn't match the shapes drawn.
        const hb_variation_t variation{HB_TAG('w', 'g', 'h', 't'), boldness};
        hb_font_set_variations(shaper, &variation, 1);
    }

    GlyphPicture MakePicture(std::uint32_t glyph, float weight);
    /// Room for a picture, on a new page when the present one is full.
    struct Place {
        std::shared_ptr<Texture> page;
        int x = 0;
        int y = 0;
    };
    Place FindPlace(int width, int height);
    void AddPage();

    hb_blob_t* file;
    FT_Face shapes = nullptr;
    hb_font_t* shaper = nullptr;
    std::unordered_map<std::uint32_t, GlyphPicture> pictures;
    // The last page fills in rows from the top.
    std::vector<std::shared_ptr<Texture>> pages;
    int nextX = 0;
    int rowTop = 0;
    int rowHeight = 0;
};

void Font::Face::AddPage()
{
    pages.push_back(Texture::CreateAlphaOnly(PAGE_SIDE, PAGE_SIDE));
    nextX = rowTop = rowHeight = 0;
}

// Fills a row from the left and starts the next below the tallest picture so far. At nextX 1000, a
// width of 40 would reach 1040, past 1024, so the picture goes to a new row. Neither side may
// exceed PAGE_SIDE, which MakePicture sees to, and there must already be a page, which the Font
// constructor adds.
Font::Face::Place Font::Face::FindPlace(int width, int height)
{
    if (nextX + width > PAGE_SIDE) {
        rowTop += rowHeight;
        nextX = rowHeight = 0;
    }
    if (rowTop + height > PAGE_SIDE)
        AddPage();
    const Place place{pages.back(), nextX, rowTop};
    nextX += width;
    rowHeight = std::max(rowHeight, height);
    return place;
}

Font::GlyphPicture Font::Face::MakePicture(std::uint32_t glyph, float weight)
{
    constexpr float EM = GlyphField::TEXELS_PER_EM;
    FT_Set_Pixel_Sizes(shapes, 0, static_cast<FT_UInt>(EM));
    // Hinting would bend the shape to the pixels of this one size, but the picture serves all
    // sizes.
    if (FT_Load_Glyph(shapes, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0)
        return {};
    FT_Outline& outline = shapes->glyph->outline;
    FT_BBox size;
    // The box of the control points: quick to get, perhaps larger than the shape but never
    // smaller.
    FT_Outline_Get_CBox(&outline, &size);
    // Nothing to draw, as for a space: the picture keeps a null texture and takes no room in the
    // atlas.
    if (size.xMin >= size.xMax || size.yMin >= size.yMax)
        return {};

    // Texels lie on a grid through the pen's place, with room for the field around the shape.
    const float farthest = GlyphField::SPREAD + weight * EM;
    const int margin = static_cast<int>(std::ceil(farthest));
    // FreeType counts in 64ths of a pixel: 96 is 1.5.
    const auto texel = [](FT_Pos position) { return static_cast<float>(position) / 64; };
    const int left = static_cast<int>(std::floor(texel(size.xMin))) - margin;
    const int right = static_cast<int>(std::ceil(texel(size.xMax))) + margin;
    const int bottom = static_cast<int>(std::floor(texel(size.yMin))) - margin;
    const int top = static_cast<int>(std::ceil(texel(size.yMax))) + margin;
    const int width = right - left;
    const int height = top - bottom;
    if (width > PAGE_SIDE || height > PAGE_SIDE)
        return {};

    // The upper left corner becomes the origin, with y pointing down as in the field's rows.
    const std::vector<OutlineEdge> edges =
        EdgesOf(outline, {static_cast<float>(left), static_cast<float>(top)});
    std::vector<std::uint8_t> field;
    field.reserve(static_cast<std::size_t>(width) * height);
    for (const float distance : DistancesToOutline(edges, width, height, farthest)) {
        // On the thickened outline, where the distance is `weight * EM`, this is 0 and the stored
        // value 0.5. SPREAD farther out gives 0, SPREAD farther in gives 1.
        const float inward = weight * EM - distance;
        field.push_back(ToByteChannel(0.5f + inward / (2 * GlyphField::SPREAD)));
    }
    const Place place = FindPlace(width, height);
    place.page->SetAlphas(place.x, place.y, width, field);

    constexpr float PAGE = PAGE_SIDE;
    // The rows lie top first, so the coordinates begin at the picture's lower edge and have a
    // negative height: at y 100 and height 50 they run from 150/1024 back to 100/1024.
    return {place.page.get(),
            {place.x / PAGE, (place.y + height) / PAGE, width / PAGE, -height / PAGE},
            {left / EM, bottom / EM, width / EM, height / EM}};
}

// Without a face, the sizes given in the class remain. Otherwise they are converted from font
// units: 800 of 1000 units make 0.8 em. FreeType gives the descender as negative, hence the minus.
Font::Font(std::unique_ptr<Face> openFace) : face(std::move(openFace))
{
    if (!face)
        return;
    const float em = face->shapes->units_per_EM;
    ascender = face->shapes->ascender / em;
    descender = -face->shapes->descender / em;
    lineHeight = face->shapes->height / em;
    face->AddPage();
}

// Defined here because destroying the face requires its full type.
Font::~Font() = default;

std::shared_ptr<const Font> Font::ForCharacter(char32_t character)
{
    for (const auto& font : Fallbacks())
        if (font->Has(character))
            return font;
    if (Default()->Has(character))
        return Default();
    // Asked for only when the fonts before it lack the character.
    const auto names = AssetLibrary::Shared().Load<Font>("fonts/Names");
    return names && names->Has(character) ? names : nullptr;
}

bool Font::Has(char32_t character) const
{
    const FT_UInt glyph = face ? FT_Get_Char_Index(face->shapes, character) : 0;
    if (glyph == 0 || character < U'가' || character > U'힣')
        return glyph != 0;
    // Korean fonts list all 11,172 syllables, but may leave the rare ones blank.
    hb_glyph_extents_t size{};
    // A blank syllable counts as missing, so that ForCharacter goes on to the next font.
    return hb_font_get_glyph_extents(face->shaper, glyph, &size) && size.width != 0;
}

std::vector<Font::PlacedGlyph> Font::Shape(std::u16string_view text, int begin, int end) const
{
    if (!face)
        return {};
    const std::unique_ptr<hb_buffer_t, decltype(&hb_buffer_destroy)> buffer(hb_buffer_create(),
                                                                            hb_buffer_destroy);
    // HarfBuzz gets the whole text along with the range, so clusters are positions in the whole
    // text, not in the range.
    hb_buffer_add_utf16(buffer.get(), reinterpret_cast<const std::uint16_t*>(text.data()),
                        static_cast<int>(text.size()), static_cast<unsigned>(begin), end - begin);
    // Set before guessing, which fills in only what is still open; the direction is thus left to
    // right for any script.
    hb_buffer_set_direction(buffer.get(), HB_DIRECTION_LTR);
    hb_buffer_guess_segment_properties(buffer.get());
    // The range 0 to -1 spans the whole text.
    constexpr hb_feature_t NO_LIGATURES{HB_TAG('l', 'i', 'g', 'a'), 0, 0, static_cast<unsigned>(-1)};
    hb_shape(face->shaper, buffer.get(), &NO_LIGATURES, 1);

    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer.get(), &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer.get(), &count);
    const float em = face->shapes->units_per_EM;
    std::vector<PlacedGlyph> glyphs;
    glyphs.reserve(count);
    for (unsigned i = 0; i < count; ++i) {
        const bool takesRoom = places[i].x_advance != 0; // marks sit on the letter before
        // Places come in font units: an advance of 550 at 1000 units per em, with tracking 0.02,
        // gives 0.57.
        glyphs.push_back({infos[i].codepoint,
                          static_cast<int>(infos[i].cluster),
                          places[i].x_advance / em + (takesRoom ? tracking : 0),
                          {places[i].x_offset / em, places[i].y_offset / em}});
    }
    return glyphs;
}

// Blanks are remembered too, so a glyph is drawn only once. The references stay valid as the map
// grows, because an unordered_map doesn't move its elements. `weight` goes into the picture and
// must be final before the first call.
const Font::GlyphPicture& Font::PictureOf(std::uint32_t glyph) const
{
    static const GlyphPicture blank;
    if (!face)
        return blank;
    const auto known = face->pictures.find(glyph);
    return known != face->pictures.end()
               ? known->second
               : face->pictures.emplace(glyph, face->MakePicture(glyph, weight)).first->second;
}

struct FontLoader {
    /// "fonts/Title": the description Title.json, or a font file.
    static std::shared_ptr<Asset> Load(const std::string& path)
    {
        // Without a description, the first face of the file is used with its own sizes, no
        // thickening and no tracking.
        if (!FindAssetFile(path + ".json"))
            return Open(FindFontFile(path), 0);
        const Json description = ReadAssetJson(path + ".json");
        const std::string file = description["file"].TextOr("");
        // The file is looked up relative to the description's folder.
        auto font =
            Open(FindFontFile((Path(path).parent_path() / file).string()), description["face"].IntOr(0));
        font->face->SetBoldness(description["boldness"].FloatOr(400));
        font->weight = description["weight"].FloatOr(0);
        font->tracking = description["tracking"].FloatOr(0);
        // Taken before the overrides, so that the gap between lines survives them. With line
        // height 1.2, ascender 0.9 and descender 0.2 it is 0.1; an ascender of 0.8 then gives a
        // line height of 1.1.
        const float gap = font->lineHeight - font->ascender - font->descender;
        font->ascender = description["ascender"].FloatOr(font->ascender);
        font->descender = description["descender"].FloatOr(font->descender);
        font->lineHeight = font->ascender + font->descender + gap;
        return font;
    }
    // Tries the name as it stands, then with each ending, and throws if none exists.
    static Path FindFontFile(const std::string& path)
    {
        for (const char* ending : {"", ".ttf", ".otf"})
            if (auto file = FindAssetFile(path + ending))
                return *file;
        throw std::runtime_error("there is no font file " + path + ".");
    }
    static std::shared_ptr<Font> Open(const Path& file, int faceIndex)
    {
        auto face = std::make_unique<Font::Face>(file, faceIndex);
        if (!face->IsUsable())
            throw std::runtime_error(file.string() + " is unreadable, damaged or no font with outlines.");
        // The constructor is private, which rules out make_shared.
        return std::shared_ptr<Font>(new Font(std::move(face)));
    }
    /// Has no letters, but sizes to lay out with.
    static std::shared_ptr<Font> Empty() { return std::shared_ptr<Font>(new Font(nullptr)); }
};

// Never null: if the body font doesn't load, an empty font takes its place. The choice is made
// once and holds until the program ends.
const std::shared_ptr<Font>& Font::Default()
{
    static const std::shared_ptr<Font> font = [] {
        auto body = AssetLibrary::Shared().Load<Font>("fonts/Body");
        return body ? body : FontLoader::Empty();
    }();
    return font;
}

const std::vector<std::shared_ptr<Font>>& Font::Fallbacks()
{
    return MutableFallbacks();
}

void Font::SetFallbacks(std::vector<std::shared_ptr<Font>> fonts)
{
    // ForCharacter calls each entry without a check, so nulls must not get in.
    std::erase(fonts, nullptr);
    MutableFallbacks() = std::move(fonts);
    // Raised after the swap, so whoever sees the new number also finds the new list.
    ++fallbacksVersion;
}

int Font::FallbacksVersion()
{
    return fallbacksVersion;
}

// Constructed at start-up, which registers Load for fonts.
static const RegisterAssetLoader<Font> registration("font", &FontLoader::Load);

} // namespace vorpex
