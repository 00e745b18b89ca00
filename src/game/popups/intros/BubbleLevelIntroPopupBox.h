#pragma once

#include "game/popups/intros/IntroBanner.h"
#include "platform/draw/Forward.h"
#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

/// Tells the task as a level begins, in the free band between the shooter and the lowest bubbles.
class BubbleLevelIntroPopupBox : public Component
{
public:
    /// Not started. It takes its looks and place from the board that is in play when it begins.
    TweenerPtr GetPopupTween(float delay);

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override { banner.Hide(); }

private:
    void ConfigureForBoard(const BubbleBoard& board);
    void PositionPopupBox(const BubbleBoard& board);

    IntroBanner banner;
    Ref<Image> backgroundImage;
    std::shared_ptr<Sprite> defaultBackgroundImage;
    std::shared_ptr<Sprite> challengeBackgroundImage;
};

} // namespace vorpex
