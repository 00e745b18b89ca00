/*
 * Reads pictures that consist of a short plain header and a zstd stream of pixels. The constructor
 * checks the header and keeps only the size and the path. A Reader opens the file again, skips the
 * header and unpacks as much as each Fill asks for, so the order and sizes of the Fill calls
 * decide which pixels land where.
 */
#include "platform/draw/PackedPicture.h"

#include <zstd.h>

#include <array>
#include <bit>
#include <cstdint>
#include <fstream>
#include <stdexcept>

namespace vorpex
{
namespace
{

constexpr std::string_view MARK = "VPIX"; // then width and height, then the packed pixels
constexpr std::size_t HEADER_SIZE = 12;
constexpr std::uint32_t MAXIMUM_SIDE = 4096;

// The lowest byte comes first: 0, 4, 0, 0 gives 4 << 8 = 1024. The cast to unsigned char keeps
// bytes from 128 up from turning negative.
std::uint32_t NumberAt(const std::string& bytes, std::size_t at)
{
    std::uint32_t number = 0;
    for (std::size_t i = 0; i < 4; ++i)
        number |= std::uint32_t{static_cast<unsigned char>(bytes[at + i])} << (8 * i);
    return number;
}

} // namespace

PackedPicture::PackedPicture(Path packedFile) : file(std::move(packedFile))
{
    std::string bytes(HEADER_SIZE, '\0');
    if (!std::ifstream(file, std::ios::binary).read(bytes.data(), HEADER_SIZE))
        throw std::runtime_error("unreadable or cut off.");
    if (!bytes.starts_with(MARK))
        throw std::runtime_error("damaged: it is no packed picture.");
    const std::uint32_t storedWidth = NumberAt(bytes, 4);
    const std::uint32_t storedHeight = NumberAt(bytes, 8);
    // Checked while still unsigned, so that a huge number can't become a negative int.
    if (storedWidth == 0 || storedHeight == 0 || storedWidth > MAXIMUM_SIDE || storedHeight > MAXIMUM_SIDE)
        throw std::runtime_error("damaged: it claims " + std::to_string(storedWidth) + " x " +
                                 std::to_string(storedHeight) + " pixels.");
    width = static_cast<int>(storedWidth);
    height = static_cast<int>(storedHeight);
}

int PackedPicture::CopyCount() const
{
    // Counts halvings of the longer side down to 1: 1024 x 300 has 11 copies, from 1024 to 1 wide.
    return std::bit_width(static_cast<unsigned>(std::max(width, height)));
}

// `packed` points into `buffer`, so a Stream must stay where it was made. Copies of a Reader share
// one Stream and thus one reading position.
struct PackedPicture::Reader::Stream {
    std::unique_ptr<ZSTD_DStream, decltype(&ZSTD_freeDStream)> unpacker{ZSTD_createDStream(),
                                                                        ZSTD_freeDStream};
    std::ifstream file;
    std::array<char, 1 << 16> buffer;
    ZSTD_inBuffer packed{buffer.data(), 0, 0};
};

PackedPicture::Reader::Reader(const PackedPicture& picture) : stream(std::make_shared<Stream>())
{
    stream->file.open(picture.file, std::ios::binary);
    stream->file.seekg(HEADER_SIZE);
}

// Fills the whole span or throws. Packed bytes left over stay in the buffer for the next call.
void PackedPicture::Reader::Fill(std::span<Color32> pixels)
{
    ZSTD_outBuffer unpacked{pixels.data(), pixels.size_bytes(), 0};
    while (unpacked.pos < unpacked.size) {
        if (stream->packed.pos == stream->packed.size) {
            stream->file.read(stream->buffer.data(), std::ssize(stream->buffer));
            stream->packed = {stream->buffer.data(), static_cast<std::size_t>(stream->file.gcount()), 0};
        }
        // Taken after the refill, which sets packed.pos back to 0. The unpacker may take input
        // without giving pixels or the reverse, so only a standstill of both means that the data
        // has ended.
        const std::size_t before = unpacked.pos + stream->packed.pos;
        const std::size_t result = ZSTD_decompressStream(stream->unpacker.get(), &unpacked, &stream->packed);
        if (ZSTD_isError(result))
            throw std::runtime_error(std::string("damaged: ") + ZSTD_getErrorName(result) + ".");
        if (unpacked.pos + stream->packed.pos == before)
            throw std::runtime_error("unreadable or cut off.");
    }
}

} // namespace vorpex
