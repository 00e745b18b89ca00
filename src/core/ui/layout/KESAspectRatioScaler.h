#pragma once

#include "platform/scene/Component.h"

namespace vorpex
{

/// Scales its object to fit into the parent.
class KESAspectRatioScaler : public Component
{
protected:
    void OnCreated() override { RequestFrames(); }
    void OnEnabled() override { FitIntoParent(); }
    void OnFrame(float) override { FitIntoParent(); }

private:
    void FitIntoParent();
};

} // namespace vorpex
