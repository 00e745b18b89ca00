// What the readers of JSON assets share.
#pragma once

#include "platform/base/Json.h"

#include <string>
#include <vector>

namespace vorpex
{

/// The file's value, comments allowed. Throws std::runtime_error that names the file, and the line and column
/// of a mistake.
Json ReadAssetJson(const std::string& pathInAssets);

/// Logs "templates/Shop.json: Shop/Title: …".
void ReportAssetProblem(const std::string& place, const std::string& problem);

/// Collects this thread's reports of ReportAssetProblem as long as it lives, in place of logging them.
class AssetProblems
{
public:
    AssetProblems();
    ~AssetProblems();
    AssetProblems(const AssetProblems&) = delete;

    std::vector<std::string> reports;

private:
    AssetProblems* previous;
};

} // namespace vorpex
