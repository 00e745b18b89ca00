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

void BubblePurchasePopupElements::SetHeaderText(const std::string& argText)
{
    headerText->SetText(argText);
}

void BubblePurchasePopupElements::SetBodyText(const std::string& argText)
{
    bodyText->SetText(argText);
}

void BubblePurchasePopupElements::SetQuantityText(const std::string& argText)
{
    quantityText->SetText(argText);
}

void BubblePurchasePopupElements::SetPriceText(const std::string& argText)
{
    priceText->SetText(argText);
}

void BubblePurchasePopupElements::SetDismissButtonCallback(const Listener<>& argCallback)
{
    closeButton->onClick += argCallback;
}

void BubblePurchasePopupElements::SetPurchaseButtonCallback(const Listener<>& argCallback)
{
    purchaseButton->onClick += argCallback;
}

void BubblePurchasePopupElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, headerText, bodyText, quantityText, priceText, closeButton,
                           purchaseButton);
}

void BubblePurchasePowerUpPopupElements::SetImage(BulletBubbleType argType)
{
    const BubblePowerUpDefinitionData* definition =
        BubbleGameLogic::instance->GetBubbleDefinitions().GetPowerUpDefinitionData(argType);
    previewBubbleViewImage->SetSprite(definition ? definition->powerUpSprite() : nullptr);
}

void BubblePurchasePowerUpPopupElements::Describe(FieldVisitor& fields)
{
    BubblePurchasePopupElements::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, previewBubbleViewImage);
}

void BubblePurchaseBoosterPopupElements::SetBoosterType(BubblePreLevelBoosterType argType)
{
    boosterImage->SetSprite(GetSpriteWithBoosterType(boosterImageMappingList, argType));
    boosterImage->SetEnabled(boosterImage->GetSprite() != nullptr);
}

void BubblePurchaseBoosterPopupElements::Describe(FieldVisitor& fields)
{
    BubblePurchasePopupElements::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, boosterImage, boosterImageMappingList);
}

} // namespace vorpex
