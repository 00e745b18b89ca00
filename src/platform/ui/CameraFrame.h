#pragma once

#include "platform/base/Geometry.h"
#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

/// Put on a camera's object. Zooms and moves the camera so that a region of the world fills an interface
/// rectangle on any screen: as large as fits, centred horizontally, aligned at the top.
class CameraFrame : public Component
{
public:
    Ref<RectTransform> frame;
    Rect world{-5, -5, 10, 10}; // what must be seen

    /// Called automatically before each frame.
    void Fit();
    void Describe(FieldVisitor& fields) override;

protected:
    void OnStarted() override { Fit(); }
    void OnFrame(float) override { Fit(); }
    void OnCreated() override { RequestFrames(); }
};

} // namespace vorpex
