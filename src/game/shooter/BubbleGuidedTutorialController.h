#pragma once

#include "core/managers/KESIUpdatable.h"
#include "game/shooter/BubbleGuidedTutorialGuideLine.h"

#include <vector>

namespace vorpex
{

/// Dotted aim paths over the board of a tutorial level, one at a time.
class BubbleGuidedTutorialController : public Component, public KESIUpdatable
{
public:
    void Init();
    void DoUpdate(const KESTimeVals& timeVals) override;
    /// Shows the first line whose row the board still reaches, and whose shot would work now.
    void ShowCurrentGuideLine(bool animate);
    /// When the board no longer reaches its row.
    void HideCurrentGuideLineIfNecessary(bool animate);
    void HideAllGuideLines(bool animate);

    void Describe(FieldVisitor& fields) override;

private:
    std::vector<Ref<BubbleGuidedTutorialGuideLine>> guideLines;
    int currentGuideLineIndex = 0; // the one shown last
};

} // namespace vorpex
