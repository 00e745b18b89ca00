#pragma once

#include "platform/base/Geometry.h"
#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

/// Stands beside a camera and keeps a part of its world inside an interface rectangle, on any screen: as
/// large as fits, in the middle, its upper edge at the rectangle's.
class CameraFrame : public Component
{
public:
    Ref<RectTransform> frame;
    Rect world{-5, -5, 10, 10}; // what must be seen

    /// Happens by itself before each frame.
    void Fit();
    void Describe(FieldVisitor& fields) override;

protected:
    void OnStarted() override { Fit(); }
    void OnFrame(float) override { Fit(); }
    void OnCreated() override { RequestFrames(); }
};

} // namespace vorpex
