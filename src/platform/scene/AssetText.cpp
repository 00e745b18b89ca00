/*
 * Reads JSON assets with errors that name the file, and sends problems found in their content to
 * the thread's innermost living AssetProblems, or to the log when there is none.
 */
#include "platform/scene/AssetText.h"

#include "platform/base/AssetFiles.h"
#include "platform/base/Log.h"

#include <utility>

namespace vorpex
{

Json ReadAssetJson(const std::string& pathInAssets)
{
    const auto file = FindAssetFile(pathInAssets);
    if (!file)
        throw std::runtime_error("there is no file " + pathInAssets);
    const std::string text = ReadFileOrThrow(*file);
    try {
        return Json::Parse(text, Json::Comments::Allowed);
    } catch (const JsonError& error) {
        throw std::runtime_error(pathInAssets + ": " + error.what());
    }
}

static thread_local AssetProblems* problemCollector = nullptr;

// Collectors nest like a stack: each restores the one before it, so they must end in reverse
// order, on the thread that made them.
AssetProblems::AssetProblems() : previous(std::exchange(problemCollector, this)) {}

AssetProblems::~AssetProblems()
{
    problemCollector = previous;
}

void ReportAssetProblem(const std::string& place, const std::string& problem)
{
    std::string report = place + ": " + problem + (problem.ends_with('.') ? "" : ".");
    if (problemCollector)
        problemCollector->reports.push_back(std::move(report));
    else
        LogError(report);
}

} // namespace vorpex
