#pragma once

#include "platform/draw/Forward.h"
#include "platform/scene/DataAsset.h"

#include <array>

namespace vorpex
{

/// From left to right for a right-handed player. Any other number stands for the centre.
enum class DOVToolbarButtonSlot { FarLeft, MidLeft, Center, MidRight, FarRight };
inline constexpr std::size_t TOOLBAR_SLOT_COUNT = 5;

constexpr std::size_t IndexOfToolbarSlot(DOVToolbarButtonSlot slot)
{
    const auto index = static_cast<std::size_t>(slot);
    return index < TOOLBAR_SLOT_COUNT ? index : static_cast<std::size_t>(DOVToolbarButtonSlot::Center);
}

/// A game's pictures for the toolbar.
class DOVToolbarIconSet : public DataAsset
{
public:
    const std::shared_ptr<Sprite>& GetIconForSlot(DOVToolbarButtonSlot slot) const
    {
        return icons[IndexOfToolbarSlot(slot)];
    }
    void Describe(FieldVisitor& fields) override;

private:
    std::array<std::shared_ptr<Sprite>, TOOLBAR_SLOT_COUNT> icons;
};

} // namespace vorpex
