// Reads binary data; a read past the end returns a default.
#pragma once

#include <cstdint>
#include <cstring>
#include <string_view>
#include <vector>

namespace vorpex
{

/// Reads little-endian values from bytes that it doesn't own.
class BinaryReader
{
public:
    explicit BinaryReader(std::string_view argBytes) : bytes(argBytes) {}
    std::size_t Position() const { return position; }
    std::size_t Left() const { return bytes.size() - position; }

    /// Returns the default, and consumes nothing, when too few bytes are left.
    template <class Value> Value ReadSafe(Value argDefault)
    {
        static_assert(std::is_arithmetic_v<Value>);
        if (Left() < sizeof(Value))
            return argDefault;
        std::memcpy(&argDefault, bytes.data() + position, sizeof(Value));
        position += sizeof(Value);
        return argDefault;
    }

private:
    std::string_view bytes;
    std::size_t position = 0;
};

namespace StreamExtensions
{

inline std::uint8_t ReadByteSafe(BinaryReader& reader, std::uint8_t argDefault = 0)
{
    return reader.ReadSafe(argDefault);
}
inline bool ReadBooleanSafe(BinaryReader& reader, bool argDefault = false)
{
    return ReadByteSafe(reader, argDefault) != 0;
}
inline std::int32_t ReadInt32Safe(BinaryReader& reader, std::int32_t argDefault = 0)
{
    return reader.ReadSafe(argDefault);
}
inline std::uint32_t ReadUInt32Safe(BinaryReader& reader, std::uint32_t argDefault = 0)
{
    return reader.ReadSafe(argDefault);
}
inline float ReadSingleSafe(BinaryReader& reader, float argDefault = 0)
{
    return reader.ReadSafe(argDefault);
}
inline double ReadDoubleSafe(BinaryReader& reader, double argDefault = 0)
{
    return reader.ReadSafe(argDefault);
}
/// One byte, or the default, in each value.
inline std::vector<std::uint32_t> ReadBytesSafe(BinaryReader& reader, int numBytes,
                                                std::uint8_t argDefault = 0)
{
    std::vector<std::uint32_t> values;
    for (int i = 0; i < numBytes; ++i)
        values.push_back(ReadByteSafe(reader, argDefault));
    return values;
}

} // namespace StreamExtensions
} // namespace vorpex
