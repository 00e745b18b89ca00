// What the popup says that introduces a new kind of bubble or power-up.
#pragma once

#include "core/localization/LocString.h"
#include "engine/Forward.h"
#include "engine/level/InstructionPopupType.h"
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

    /// What a popup introduces, by its name: SpecialLightning for Lightning. Invalid when that is no bubble.
    static BubbleType GetIntroducedBubbleType(InstructionPopupType type);
    /// The first entry of the type; null without one.
    const InstructionPopupData* GetInstructionPopupData(InstructionPopupType type) const;
    std::string GetInstructionPopupHeaderText(InstructionPopupType type) const;
    std::string GetInstructionPopupBodyText(InstructionPopupType type) const;

    void Describe(FieldVisitor& fields) override { VORPEX_FIELDS(fields, instructionPopups); }
};

} // namespace vorpex
