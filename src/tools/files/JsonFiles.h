// What all readers and writers of the design tools' files share.
#pragma once

#include "platform/base/Files.h"
#include "platform/base/Json.h"

#include <functional>

namespace vorpex
{

/// Runs a reader that may throw or log errors. False after either; the first complaint becomes the problem,
/// behind the name of the source, and nothing reaches the log.
bool ReadStrictly(const std::string& source, std::string& problem, const std::function<void()>& read);
/// The same for a file that holds one JSON object, comments allowed.
bool ReadJsonFile(const Path& file, std::string& problem, const std::function<void(const JsonObject&)>& read);

/// Makes the file's folder, and replaces the file as a whole or not at all. A link stays one: its target is
/// written. Fails for a file that this user may not write.
bool WriteTextFile(const Path& file, std::string& problem, const std::function<std::string()>& makeText);

/// Reads the numbers that a record lists in its DescribeValues; those that are absent keep their value.
/// Throws JsonError for anything else than a number.
template <class Record> void ReadValues(const JsonObject& source, Record& record)
{
    const auto read = [&]<class Number>(std::string_view name, Number& value) {
        const Json* stored = source.Find(name);
        if (!stored)
            return;
        if (!stored->IsNumber())
            throw JsonError(std::string(name) + " must be a number");
        if constexpr (std::is_integral_v<Number>)
            value = stored->IntOr(value);
        else
            value = stored->FloatOr(value);
    };
    record.DescribeValues(read);
}

} // namespace vorpex
