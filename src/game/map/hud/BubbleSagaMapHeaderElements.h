#pragma once

#include "game/hud/BubbleHeaderElements.h"

namespace vorpex
{

/// The bar above the level map, on one kind of screen.
class BubbleSagaMapHeaderElements : public BubbleHeaderElements
{
public:
    void Init();
    void SetTotalStarsCounterText(int count);
    void Describe(FieldVisitor& fields) override;

private:
    static void HelpButtonPressed();
    static void GoalsButtonPressed();

    Ref<Button> helpButton;
    Ref<TextLabel> totalStarsCounterText;
};

} // namespace vorpex
