/*
 * Builds one button per paintable bubble and keeps which one is selected. A button's position in
 * allPaletteButtons is its identity: clicks, number keys and SelectButtonOf all end in Select with
 * such an index. NewSelectedBubble then makes bubbles from the selected entry and the colour
 * chosen last. Entries are only appended, so an index stays valid.
 */
#include "tools/scenes/painting/BubblePalette.h"

#include "platform/device/Input.h"
#include "tools/scenes/common/BubbleToolsDefinitions.h"
#include "tools/scenes/painting/PaletteButton.h"
#include "tools/scenes/widgets/ToolWindow.h"

namespace vorpex
{

VORPEX_COMPONENT(BubblePalette);

namespace
{

using CaptionedType = std::pair<BubbleType, const char*>;

// The order here is the order in which the buttons are created.
constexpr CaptionedType PALETTE_SPECIALS[] = {
    {BubbleType::SpecialRadius, "Bomb"},         {BubbleType::SpecialSideways, "Sideways"},
    {BubbleType::SpecialUpward, "Upward"},       {BubbleType::SpecialPaintBomb, "Paint bomb"},
    {BubbleType::SpecialLightning, "Lightning"}, {BubbleType::SpecialFirefly, "Firefly"},
};

constexpr CaptionedType PALETTE_OBSTACLES[] = {
    {BubbleType::ObstacleDiamond, "Diamond"},      {BubbleType::ObstacleSponge, "Sponge"},
    {BubbleType::ObstacleArmor, "Armour"},         {BubbleType::ObstacleHeavyArmor, "Heavy armour"},
    {BubbleType::ObstacleBlackHole, "Black hole"}, {BubbleType::ObstacleIron, "Iron"},
    {BubbleType::ObstacleClear, "Clear bubble"},   {BubbleType::ObstacleBoolean, "Cage"},
};

} // namespace

void BubblePalette::OnCreated()
{
    // Colours must be set up first, since OnFrame passes a colour's number to Select as a button
    // index. The caption is one higher: colour 0 is shown as 1.
    for (int color = 0; color < BubbleBoard::NUM_COLORS; ++color)
        SetupPaletteButton(BubbleType::Basic, *coloredBubblesContainer, color, nullptr,
                           std::to_string(color + 1));
    for (const auto& [type, caption] : PALETTE_SPECIALS)
        SetupPaletteButton(type, *specialBubblesContainer, -1, nullptr, caption);
    for (const auto& [type, caption] : PALETTE_OBSTACLES)
        SetupPaletteButton(type, *obstacleBubblesContainer, -1, nullptr, caption);
    // Selected() reads an entry without a range check, so this has to follow the setup of the
    // buttons.
    Select(0);
    RequestFrames();
}

void BubblePalette::OnFrame(float)
{
    for (std::size_t color = 0; color < BubbleBoard::NUM_COLORS; ++color) {
        // The digit 3, on either part of the keyboard, stands for colour 2.
        const std::string digit = std::to_string(color + 1);
        const bool isPressed = Input::WentDown(digit) || Input::WentDown("Keypad " + digit);
        if (isPressed && Object().GetComponentInParents<ToolWindow>()->AreHotKeysAllowed())
            Select(color);
    }
}

void BubblePalette::SetupPaletteButton(BubbleType bubbleType, SceneObject& container, int colorIndex,
                                       std::shared_ptr<Sprite> spriteOverride, const std::string& labelText,
                                       std::function<void(Bubble&)> configAction)
{
    PaletteButton& button = *paletteButtonTemplate->Instantiate<PaletteButton>(&container);
    button.SetPicture(spriteOverride ? spriteOverride
                                     : BubbleToolsDefinitions::instance()->GetBaseTextureForBubbleType(
                                           bubbleType, colorIndex));
    button.SetCaption(labelText);
    // The size before push_back is the index that the new entry is about to get.
    button.onClick += {*this, [this, index = allPaletteButtons.size()] { Select(index); }};
    allPaletteButtons.push_back({bubbleType, colorIndex, button, std::move(configAction)});
}

void BubblePalette::Select(std::size_t index)
{
    // The old button must be reset before selectedIndex changes, because Selected() follows it.
    Selected().button->ShowAsChosen(false);
    selectedIndex = index;
    Selected().button->ShowAsChosen(true);
    // Selecting a special or an obstacle keeps the last colour, which NewSelectedBubble passes on
    // when it makes a bubble.
    if (Selected().bubbleType == BubbleType::Basic)
        currentColorIndex = Selected().colorIndex;
}

void BubblePalette::SelectButtonOf(const Bubble& bubble)
{
    // Only a basic bubble must match in colour too; for the others AsBasic gives null and the type
    // alone decides.
    const BubbleBasic* basic = bubble.AsBasic();
    const auto found = std::ranges::find_if(allPaletteButtons, [&](const Entry& entry) {
        return entry.bubbleType == bubble.GetBubbleType() &&
               (!basic || entry.colorIndex == basic->colorIndex);
    });
    if (found != allPaletteButtons.end())
        Select(static_cast<std::size_t>(found - allPaletteButtons.begin()));
}

BubblePtr BubblePalette::NewSelectedBubble(RowCol cell) const
{
    if (BubbleEffector::IsBubbleTypeEffector(Selected().bubbleType))
        return nullptr;
    BubblePtr bubble = Bubble::NewBubbleOfBubbleType(Selected().bubbleType, cell, currentColorIndex);
    if (Selected().configAction)
        Selected().configAction(*bubble);
    return bubble;
}

void BubblePalette::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, coloredBubblesContainer, specialBubblesContainer, obstacleBubblesContainer,
                           paletteButtonTemplate);
}

} // namespace vorpex
