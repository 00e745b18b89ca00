/*
 * Finds the texts of an introduction popup by its type, and works out which kind of bubble such a
 * popup introduces.
 */
#include "game/data/BubbleInstructionPopupDefinitions.h"

#include "engine/bubbles/BubbleAttributes.h"
#include "platform/base/Format.h"

namespace vorpex
{

VORPEX_DATA_ASSET(BubbleInstructionPopupDefinitions);

void InstructionPopupData::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, popupType, popupHeaderString, popupBodyString);
}

// Puts each family name before the popup type's name and looks for a bubble type called that.
// Special is tried first, so it wins if both families have the name.
BubbleType BubbleInstructionPopupDefinitions::GetIntroducedBubbleType(InstructionPopupType type)
{
    for (const char* family : {"Special", "Obstacle"})
        if (const auto kind = EnumFromName<BubbleType>(Format("{0}{1}", family, type)))
            return *kind;
    return BubbleType::Invalid;
}

const InstructionPopupData*
BubbleInstructionPopupDefinitions::GetInstructionPopupData(InstructionPopupType type) const
{
    // The result points into the list and is valid only until the list changes.
    for (const InstructionPopupData& data : instructionPopups)
        if (data.popupType == type)
            return &data;
    return nullptr;
}

std::string BubbleInstructionPopupDefinitions::GetInstructionPopupHeaderText(InstructionPopupType type) const
{
    const InstructionPopupData* data = GetInstructionPopupData(type);
    // A type without an entry gives an empty text, so callers needn't check for one first.
    return data ? LocStringExtentions::Get(data->popupHeaderString) : "";
}

std::string BubbleInstructionPopupDefinitions::GetInstructionPopupBodyText(InstructionPopupType type) const
{
    const InstructionPopupData* data = GetInstructionPopupData(type);
    return data ? LocStringExtentions::Get(data->popupBodyString) : "";
}

} // namespace vorpex
