#pragma once

#include "platform/scene/Component.h"
#include "services/analytics/providers/FlurryEventQueue.h"

namespace vorpex
{

/// Flurry for a scene without an analytics manager. The key is the setting `analytics.flurryKey`.
class FlurryManager : public Component
{
public:
    FlurryManager() { RequestFrames(); }

    /// False when the event wasn't recorded now; then it waits for its turn.
    bool LogEvent(const std::string& name, EventParameters parameters = {});
    bool LogEvent(const std::string& name, const std::string& key, const std::string& value);
    void SetDataSaleOptOut(bool isOptedOut);

protected:
    void OnStarted() override;
    void OnFrame(float) override { flurryEventQueue.Flush(); }

private:
    FlurryEventQueue flurryEventQueue;
};

} // namespace vorpex
