#pragma once

#include "core/ui/widgets/TouchTargets.h"

namespace vorpex
{

/// Lies above its siblings and swallows their touches while it blocks.
class KESInputBlocker : public Component
{
public:
    void BlockInput();
    void UnblockInput();
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override { UnblockInput(); }

private:
    Ref<KESNonDrawableGraphic> inputBlocker;
};

} // namespace vorpex
