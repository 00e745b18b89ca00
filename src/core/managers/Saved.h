// The list of an object's saved values.
#pragma once

#include "core/managers/KESIStorage.h"
#include "platform/base/EnumNames.h"

#include <limits>

namespace vorpex
{

/// Writes or reads each value that it is given:
///     void KESAppRater::ListSaved(Saved& save) { save("AppRater_Rated", rated); }
/// `ifMissing` is what a save without the key, or with a wrong value, stands for.
class Saved
{
public:
    explicit Saved(KESIStorageWriter& argWriter) : writer(&argWriter) {}
    explicit Saved(KESIStorageReader& argReader) : reader(&argReader) {}

    void operator()(std::string_view key, bool& value, bool ifMissing = false);
    void operator()(std::string_view key, std::string& value, std::string_view ifMissing = {});
    void operator()(std::string_view key, DateTime& value, DateTime ifMissing = {});
    /// A count, from 0 up.
    void operator()(std::string_view key, int& value, int ifMissing = 0)
    {
        InRange(key, value, ifMissing, 0, KESIStorageReader::MAX_COUNT);
    }
    void InRange(std::string_view key, int& value, int ifMissing, int lowest, int highest);
    void AnyInt(std::string_view key, int& value, int ifMissing = 0)
    {
        InRange(key, value, ifMissing, std::numeric_limits<int>::min(), std::numeric_limits<int>::max());
    }
    void operator()(std::string_view key, std::uint32_t& value, std::uint32_t ifMissing = 0);
    template <class Enum>
    void InRange(std::string_view key, Enum& value, Enum ifMissing, Enum lowest, Enum highest)
    {
        int number = static_cast<int>(value);
        InRange(key, number, static_cast<int>(ifMissing), static_cast<int>(lowest),
                static_cast<int>(highest));
        value = static_cast<Enum>(number);
    }
    void InRange(std::string_view key, float& value, float ifMissing, float lowest, float highest);
    /// Any value that has a name.
    template <NamedEnum Enum> void operator()(std::string_view key, Enum& value, Enum ifMissing = {})
    {
        InRange(key, value, ifMissing, Enum{}, static_cast<Enum>(std::rbegin(EnumNames<Enum>::ROWS)->value));
    }
    /// What `write` makes is kept as text, which `read` gets back: empty, if it is missing.
    template <class Write, class Read> void AsText(std::string_view key, Write&& write, Read&& read)
    {
        std::string text = writer ? write() : std::string();
        (*this)(key, text);
        if (reader)
            read(text);
    }

    /// A part that has a list of its own, behind a prefix where other parts have the same keys.
    void operator()(KESISaveable& part);
    void operator()(std::string_view prefix, KESISaveable& part);

private:
    KESIStorageWriter* writer = nullptr; // one of the two
    KESIStorageReader* reader = nullptr;
};

} // namespace vorpex
