#pragma once

#include "core/managers/KESIUpdatable.h"
#include "framework/map/ScrollerColumn.h"
#include "platform/base/Geometry.h"
#include "platform/base/Listener.h"
#include "platform/scene/Component.h"

#include <string>

namespace vorpex
{

/// One stretch of a scroller's column. An instance stands for one element index after the other.
class VerticalScrollerElement : public Component, public KESIUpdatable
{
public:
    using OnPointer = const Listener<Vector2>&; // pixels

    const ScrollerElementShape& Shape() const { return shape; }
    int CurrentIndex() const { return currentIndex; }
    int CurrentStartNodeIndex() const { return currentStartNodeIndex; }
    /// The name of the element's template.
    const std::string& OriginalName() const { return originalName; }

    void UpdateCurrentIndex(int index, bool isInfinite, int startNodeIndex);
    void UpdateLocalPosition(Vector3 position);

    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals&) override {}
    virtual void CancelPossibleButtonClicks() = 0;
    virtual void Refresh() = 0;

    void Describe(FieldVisitor& fields) override;

protected:
    virtual void OnCurrentIndexUpdated(int startNodeIndex, bool isInfinite) = 0;

private:
    ScrollerElementShape shape;
    int currentIndex = -1;
    int currentStartNodeIndex = 0;
    std::string originalName;
};

} // namespace vorpex
