// What the popup says and shows that introduces a new kind of bubble or power-up.
#pragma once

#include "core/localization/LocString.h"
#include "engine/level/InstructionPopupType.h"
#include "game/Forward.h"
#include "platform/scene/DataAsset.h"

#include <string>
#include <vector>

namespace vorpex
{

struct InstructionPopupData {
    InstructionPopupType popupType = InstructionPopupType::None;
    LocString popupHeaderString;
    LocString popupBodyString;
    void Describe(FieldVisitor& fields);
};

class BubbleInstructionPopupDefinitions : public DataAsset
{
public:
    std::vector<InstructionPopupData> instructionPopups;

    /// The first entry of the type; null without one.
    const InstructionPopupData* GetInstructionPopupData(InstructionPopupType argType) const;
    std::string GetInstructionPopupHeaderText(InstructionPopupType argType) const;
    std::string GetInstructionPopupBodyText(InstructionPopupType argType) const;

    /// A new view of the bubble or charged power-up that the type introduces, for its popup to keep.
    static SceneObject& GetInstructionPopupPreviewObject(InstructionPopupType argType);
    static BubbleView& GetBubbleView(const BubblePtr& argBubble);
    static BulletBubbleView& GetBulletBubbleView(BulletBubbleType argType);

    void Describe(FieldVisitor& fields) override { VORPEX_FIELDS(fields, instructionPopups); }

private:
    /// Empty for power-ups.
    static BubblePtr GetPreviewBubble(InstructionPopupType argType);
    /// The shot of a power-up type, else Invalid.
    static BulletBubbleType GetPreviewBulletType(InstructionPopupType argType);
};

} // namespace vorpex
