#pragma once

#include "engine/bubbles/Bubble.h"
#include "platform/draw/Texture.h"
#include "platform/scene/Template.h"
#include "tools/scenes/Forward.h"

namespace vorpex
{

/// The colours, specials and obstacles to paint with. The keys 1 to 8 choose a colour; the first is chosen at
/// the start.
class BubblePalette : public Component
{
public:
    struct Entry {
        BubbleType bubbleType = BubbleType::Basic;
        int colorIndex = -1; // of a basic bubble
        Ref<PaletteButton> button;
        std::function<void(Bubble&)> configAction; // for each new bubble; may be empty
    };

    /// Without a sprite it shows the bubble's own.
    void SetupPaletteButton(BubbleType bubbleType, SceneObject& container, int colorIndex,
                            std::shared_ptr<Sprite> spriteOverride, const std::string& labelText,
                            std::function<void(Bubble&)> configAction = {});

    const Entry& Selected() const { return allPaletteButtons[selectedIndex]; }
    /// The colour chosen last, also while a special or an obstacle is selected.
    int CurrentColorIndex() const { return currentColorIndex; }
    /// Keeps the selection when the palette doesn't offer this kind.
    void SelectButtonOf(const Bubble& bubble);
    /// Null while an effector is selected.
    BubblePtr NewSelectedBubble(RowCol cell) const;

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    void OnFrame(float seconds) override;

private:
    void Select(std::size_t index);

    Ref<SceneObject> coloredBubblesContainer, specialBubblesContainer, obstacleBubblesContainer;
    std::shared_ptr<Template> paletteButtonTemplate;

    std::vector<Entry> allPaletteButtons; // the colours come first, in their order
    std::size_t selectedIndex = 0;
    int currentColorIndex = 0;
};

} // namespace vorpex
