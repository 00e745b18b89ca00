/*
 * Saves and loads an object through the same ListSaved: SaveMyData hands it a Saved built on a
 * writer, LoadMyData one built on a reader, and each call tests which of the two is set. One list
 * serves both directions, so a key is spelled once. Fallbacks and ranges matter only when reading.
 */
#include "core/managers/Saved.h"

namespace vorpex
{

void KESISaveable::SaveMyData(KESIStorageWriter& writer)
{
    Saved save(writer);
    ListSaved(save);
}

void KESISaveable::LoadMyData(KESIStorageReader& reader)
{
    Saved save(reader);
    ListSaved(save);
}

void Saved::operator()(std::string_view key, bool& value, bool ifMissing)
{
    if (writer)
        writer->SetBool(key, value);
    else
        value = reader->GetBool(key, ifMissing);
}

void Saved::operator()(std::string_view key, std::uint32_t& value, std::uint32_t ifMissing)
{
    if (writer)
        writer->SetUInt(key, value);
    else
        value = reader->GetUInt(key, ifMissing);
}

void Saved::operator()(std::string_view key, std::string& value, std::string_view ifMissing)
{
    if (writer)
        writer->SetString(key, value);
    else
        value = reader->GetString(key, ifMissing);
}

void Saved::operator()(std::string_view key, DateTime& value, DateTime ifMissing)
{
    if (writer)
        writer->SetDateTime(key, value);
    else
        value = reader->GetDateTime(key, ifMissing);
}

// Only the reader gets the range. Writing stores the value as it stands, without a check.
void Saved::InRange(std::string_view key, int& value, int ifMissing, int lowest, int highest)
{
    if (writer)
        writer->SetInt(key, value);
    else
        value = reader->GetIntInRange(key, ifMissing, lowest, highest);
}

void Saved::InRange(std::string_view key, float& value, float ifMissing, float lowest, float highest)
{
    if (writer)
        writer->SetFloat(key, value);
    else
        value = reader->GetFloatInRange(key, ifMissing, lowest, highest);
}

// KESISaveable's own SaveMyData and LoadMyData make a new Saved on the same writer or reader, so
// the part's keys share one space with the caller's.
void Saved::operator()(KESISaveable& part)
{
    if (writer)
        part.SaveMyData(*writer);
    else
        part.LoadMyData(*reader);
}

void Saved::operator()(std::string_view prefix, KESISaveable& part)
{
    if (writer)
        writer->SaveMyDataWithPrefix(part, prefix);
    else
        reader->LoadMyDataWithPrefix(part, prefix);
}

} // namespace vorpex
