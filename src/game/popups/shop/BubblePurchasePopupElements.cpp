/*
 * Puts text, pictures and button listeners into one layout of a purchase popup. The base class
 * holds what all offers share, and the two derived classes each add a picture, chosen by power-up
 * or by booster type. The popup calls these setters for each of its layouts, with texts that are
 * already formatted.
 */
#include "game/popups/shop/BubblePurchasePopupElements.h"

#include "game/data/BubbleDefinitions.h"
#include "game/session/BubbleGameLogic.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"

namespace vorpex
{

VORPEX_COMPONENT(BubblePurchasePowerUpPopupElements);
VORPEX_COMPONENT(BubblePurchaseBoosterPopupElements);

void BubblePurchasePopupElements::SetHeaderText(const std::string& text)
{
    headerText->SetText(text);
}

void BubblePurchasePopupElements::SetBodyText(const std::string& text)
{
    bodyText->SetText(text);
}

void BubblePurchasePopupElements::SetQuantityText(const std::string& text)
{
    quantityText->SetText(text);
}

void BubblePurchasePopupElements::SetPriceText(const std::string& text)
{
    priceText->SetText(text);
}

void BubblePurchasePopupElements::SetDismissButtonCallback(const Listener<>& callback)
{
    // Added to the button's listeners, not put in their place; the purchase button works the same
    // way.
    closeButton->onClick += callback;
}

void BubblePurchasePopupElements::SetPurchaseButtonCallback(const Listener<>& callback)
{
    purchaseButton->onClick += callback;
}

void BubblePurchasePopupElements::Describe(FieldVisitor& fields)
{
    // The base's fields go first, and each derived class calls this version before it adds its
    // own.
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, headerText, bodyText, quantityText, priceText, closeButton,
                           purchaseButton);
}

void BubblePurchasePowerUpPopupElements::SetImage(BulletBubbleType type)
{
    const BubblePowerUpDefinitionData* definition =
        BubbleGameLogic::instance->GetBubbleDefinitions().GetPowerUpDefinitionData(type);
    // A type without a definition clears the picture, so the one from an earlier offer can't stay.
    previewBubbleViewImage->SetSprite(definition ? definition->powerUpSprite() : nullptr);
}

void BubblePurchasePowerUpPopupElements::Describe(FieldVisitor& fields)
{
    BubblePurchasePopupElements::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, previewBubbleViewImage);
}

void BubblePurchaseBoosterPopupElements::SetBoosterType(BubblePreLevelBoosterType type)
{
    boosterImage->SetSprite(GetSpriteWithBoosterType(boosterImageMappingList, type));
    // Decided anew on each call: a booster missing from the mapping list hides the image, and a
    // later one with a sprite shows it again.
    boosterImage->SetEnabled(boosterImage->GetSprite() != nullptr);
}

void BubblePurchaseBoosterPopupElements::Describe(FieldVisitor& fields)
{
    BubblePurchasePopupElements::Describe(fields);
    // The mapping list is required as well as the image, since SetBoosterType finds its sprite
    // there.
    VORPEX_REQUIRED_FIELDS(fields, boosterImage, boosterImageMappingList);
}

} // namespace vorpex
