#pragma once

#include "platform/base/ListenerList.h"
#include "platform/draw/Forward.h"
#include "platform/scene/Component.h"

namespace vorpex
{

/// Tells when the view turns. A square one counts as landscape.
class KESOrientationChangeEvent : public Component
{
public:
    enum class Orientation { Unknown, Portrait, Landscape };

    ListenerList<> changedToLandscape;
    ListenerList<> changedToPortrait;

    Orientation currentScreenOrientation() const { return _currentScreenOrientation; }
    int viewWidth() const;
    int viewHeight() const;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnRectChanged() override;

private:
    Ref<Camera> mainCamera; // defaults to the main camera
    Orientation _currentScreenOrientation = Orientation::Unknown;
};

} // namespace vorpex
