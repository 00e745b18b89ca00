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

BubbleType BubbleInstructionPopupDefinitions::GetIntroducedBubbleType(InstructionPopupType argType)
{
    for (const char* family : {"Special", "Obstacle"})
        if (const auto type = EnumFromName<BubbleType>(Format("{0}{1}", family, argType)))
            return *type;
    return BubbleType::Invalid;
}

const InstructionPopupData*
BubbleInstructionPopupDefinitions::GetInstructionPopupData(InstructionPopupType argType) const
{
    for (const InstructionPopupData& data : instructionPopups)
        if (data.popupType == argType)
            return &data;
    return nullptr;
}

std::string
BubbleInstructionPopupDefinitions::GetInstructionPopupHeaderText(InstructionPopupType argType) const
{
    const InstructionPopupData* data = GetInstructionPopupData(argType);
    return data ? LocStringExtentions::Get(data->popupHeaderString) : "";
}

std::string BubbleInstructionPopupDefinitions::GetInstructionPopupBodyText(InstructionPopupType argType) const
{
    const InstructionPopupData* data = GetInstructionPopupData(argType);
    return data ? LocStringExtentions::Get(data->popupBodyString) : "";
}

} // namespace vorpex
