#pragma once

#include "framework/ui/DOVMessageBoxController.h"
#include "game/popups/messages/BubbleMessageBoxElements.h"

namespace vorpex
{

/// Every message box of the game: the framework's, with a close button, ornaments and window sounds. The
/// close button and a tap beside the box run the close action, also when the box isn't cancelable; the back
/// key runs the cancel action. Where only one of the two is set it serves for both, so that a caller always
/// hears that the player has left.
class BubbleMessageBoxController : public DOVMessageBoxController
{
public:
    using Elements = BubbleMessageBoxElements;

    /// Runs after the dismissal has begun.
    BubbleMessageBoxController& SetOnCloseAction(Listener<> action);
    /// A picture of the box's image folder.
    BubbleMessageBoxController& SetSpriteImage(const std::string& imageName);
    BubbleMessageBoxController& SetSpriteImage(const std::shared_ptr<Sprite>& sprite);
    /// Where the main text finds its `<sprite>` pictures.
    BubbleMessageBoxController& SetTMPSpriteAssetForMainText(const std::shared_ptr<SpriteSet>& spriteAsset);
    // Ornaments, both off at first: sparkles on the panel, and rays behind it.
    void SetBackgroundDetailsActive(bool isActive);
    void SetGodRaysActive(bool isActive);

    void Init(const KESLayout& currentLayout, const KESLayout& supportedLayouts) override;
    void ViewWillBeShown() override;
    void ViewWillBeDismissed() override;
    bool HandleBackButtonPressed() override;
    bool clickingDimmerDismissesView() override { return true; }
    void ViewDismissedByClickingDimmer() override { Close(); }

private:
    void Close();

    Listener<> onCloseAction;
};

} // namespace vorpex
