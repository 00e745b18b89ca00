// The parts of the popups that sell power-ups and boosters.
#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "game/popups/boosters/BoosterTypeImageMapping.h"
#include "platform/ui/Forward.h"

#include <string>
#include <vector>

namespace vorpex
{
enum class BulletBubbleType;

class BubblePurchasePopupElements : public KESMultiLayoutElementBase
{
public:
    void SetHeaderText(const std::string& argText);
    void SetBodyText(const std::string& argText);
    void SetQuantityText(const std::string& argText);
    void SetPriceText(const std::string& argText);
    void SetDismissButtonCallback(const Listener<>& argCallback);
    void SetPurchaseButtonCallback(const Listener<>& argCallback);

    void Describe(FieldVisitor& fields) override;

private:
    Ref<TextLabel> headerText;
    Ref<TextLabel> bodyText;
    Ref<TextLabel> quantityText;
    Ref<TextLabel> priceText;
    Ref<Button> closeButton;
    Ref<Button> purchaseButton;
};

class BubblePurchasePowerUpPopupElements : public BubblePurchasePopupElements
{
public:
    void SetImage(BulletBubbleType argType);
    /// From where the power-ups fly to their button.
    Image& GetPreviewImageTarget() const { return *previewBubbleViewImage; }

    void Describe(FieldVisitor& fields) override;

private:
    Ref<Image> previewBubbleViewImage;
};

class BubblePurchaseBoosterPopupElements : public BubblePurchasePopupElements
{
public:
    void SetBoosterType(BubblePreLevelBoosterType argType);

    void Describe(FieldVisitor& fields) override;

private:
    Ref<Image> boosterImage;
    std::vector<BoosterTypeImageMapping> boosterImageMappingList;
};

} // namespace vorpex
