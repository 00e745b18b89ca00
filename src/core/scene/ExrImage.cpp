/*
 * Builds a whole OpenEXR picture in one string: number and version, header attributes, a table of
 * row positions, then the rows. Positions count from the start of the string, so the header has to
 * be complete before the table is worked out.
 */
#include "core/scene/ExrImage.h"

#include "platform/draw/Texture.h"

#include <bit>
#include <cstring>

namespace vorpex
{
namespace
{

/// All values are little-endian, as this machine's are.
template <class Value> void Append(std::string& bytes, Value value)
{
    static_assert(std::endian::native == std::endian::little);
    char raw[sizeof(Value)];
    std::memcpy(raw, &value, sizeof value);
    bytes.append(raw, sizeof value);
}

// Name and type each end with a zero byte. The value has none, so its size in bytes goes before
// it.
void AppendAttribute(std::string& bytes, std::string_view name, std::string_view type, std::string_view value)
{
    bytes.append(name) += '\0';
    bytes.append(type) += '\0';
    Append(bytes, static_cast<std::int32_t>(value.size()));
    bytes += value;
}

template <class... Values> std::string Packed(Values... values)
{
    std::string bytes;
    (Append(bytes, values), ...);
    return bytes;
}

/// From 0 to 1 only.
std::uint16_t ToHalf(float value)
{
    const auto bits = std::bit_cast<std::uint32_t>(value);
    // Floats store the exponent plus 127, halves plus 15. For 1.0 this gives 15, and 15 << 10 is
    // 0x3C00. A sign bit would spill into the exponent, hence no negative input.
    const int exponent = static_cast<int>(bits >> 23) - 127 + 15;
    return exponent <= 0 ? 0 : static_cast<std::uint16_t>(exponent << 10 | (bits >> 13 & 0x3FF));
}

// Same order as CHANNEL_NAMES: the header names the channels by that list, the rows store them by
// this one.
constexpr std::uint8_t Color32::* CHANNELS[] = {&Color32::a, &Color32::b, &Color32::g, &Color32::r};
constexpr std::string_view CHANNEL_NAMES = "ABGR"; // in alphabetical order, as the format wants them

std::string ChannelList()
{
    constexpr std::int32_t HALF = 1;
    std::string list;
    for (const char name : CHANNEL_NAMES) {
        list += name;
        list += '\0';
        list += Packed(HALF, std::int32_t(0), std::int32_t(1), std::int32_t(1)); // kind, reserved, sampling
    }
    // One more zero byte ends the list.
    return list + '\0';
}

} // namespace

std::string EncodeExr(const PixelImage& image)
{
    if (image.pixels.empty())
        return {};
    std::string bytes = Packed(std::int32_t(20000630), std::int32_t(2)); // the format's number and version
    // The corners are inclusive: a width of 100 runs from 0 to 99.
    const std::string window = Packed(std::int32_t(0), std::int32_t(0), image.width - 1, image.height - 1);
    const std::string zero(1, '\0');
    AppendAttribute(bytes, "channels", "chlist", ChannelList());
    AppendAttribute(bytes, "compression", "compression", zero);
    AppendAttribute(bytes, "dataWindow", "box2i", window);
    AppendAttribute(bytes, "displayWindow", "box2i", window);
    AppendAttribute(bytes, "lineOrder", "lineOrder", zero);
    AppendAttribute(bytes, "pixelAspectRatio", "float", Packed(1.0f));
    AppendAttribute(bytes, "screenWindowCenter", "v2f", Packed(0.0f, 0.0f));
    AppendAttribute(bytes, "screenWindowWidth", "float", Packed(1.0f));
    bytes += '\0';

    const std::int32_t lineSize = image.width * 4 * 2;
    // The table takes 8 bytes for each row, and the first row follows it directly.
    const std::uint64_t firstLine = bytes.size() + static_cast<std::size_t>(image.height) * 8;
    for (int y = 0; y < image.height; ++y)
        Append(bytes, firstLine + static_cast<std::uint64_t>(y) * static_cast<std::uint64_t>(lineSize + 8));
    // A row starts with its number and data size, the 8 bytes added to lineSize above. Then come
    // all its A values, all B, all G and all R.
    for (int y = 0; y < image.height; ++y) {
        bytes += Packed(std::int32_t(y), lineSize);
        for (const auto channel : CHANNELS)
            for (int x = 0; x < image.width; ++x)
                Append(bytes, ToHalf(static_cast<float>(image.At(x, y).*channel) / 255.0f));
    }
    return bytes;
}

} // namespace vorpex
