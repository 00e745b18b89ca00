/*
 * Turns a file or a text into a StoredSave whose state tells whether it can be used; a file's text
 * is judged by InText too.
 */
#include "core/save/StoredSave.h"

#include "platform/base/Files.h"

namespace vorpex
{

StoredSave StoredSave::InFile(const std::string& path)
{
    FileResult reading;
    if (const auto text = ReadPlayersFile(path, reading))
        return InText(*text);
    StoredSave save;
    if (reading.error != FileError::NotFound) {
        save.state = State::Unread;
        save.problem.emplace(reading.message);
    }
    return save;
}

StoredSave StoredSave::InText(const std::string& text)
{
    StoredSave save;
    // Damaged stands unless decrypting succeeds, so a false return and an exception both leave it
    // in place.
    save.state = State::Damaged;
    save.text = text;
    try {
        if (save.content.DecryptAndDeserialize(text))
            save.state = State::Sound;
    } catch (const std::exception& error) {
        save.problem.emplace(error.what());
    }
    return save;
}

} // namespace vorpex
