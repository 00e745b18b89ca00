// Who watches a video to its end gets what was promised for it.
#pragma once

#include "Watcher.h"

#include <functional>

namespace vorpex
{

/// "I have watched it all, and got nothing."
class VideosPay : public Watcher
{
public:
    /// A count of all that videos are watched for. It must grow.
    explicit VideosPay(std::function<int()> argPossessions) : possessions(std::move(argPossessions)) {}
    std::string Watch(const Senses& senses) override;

private:
    std::function<int()> possessions;
    int before = 0;
    Ref<SceneObject> offer; // the popup with the video's button
    std::optional<double> due;
};

} // namespace vorpex
