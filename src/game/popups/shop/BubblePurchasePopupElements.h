// The parts of the popups that sell power-ups and boosters.
#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "game/popups/boosters/BoosterTypeImageMapping.h"
#include "platform/ui/Forward.h"

#include <string>
#include <vector>

namespace vorpex
{

// A scoped enum declared without its values still has a known size, int by default, so SetImage
// can take it by value without the header that lists them.
enum class BulletBubbleType;

// A popup may have several layouts, and each has its own object of this kind with its own
// references. Controllers reach them through ForEachLayout, so a change must go to all of them,
// not just to the one on display.
class BubblePurchasePopupElements : public KESMultiLayoutElementBase
{
public:
    void SetHeaderText(const std::string& text);
    void SetBodyText(const std::string& text);
    void SetQuantityText(const std::string& text);
    void SetPriceText(const std::string& text);
    void SetDismissButtonCallback(const Listener<>& callback);
    void SetPurchaseButtonCallback(const Listener<>& callback);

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
    void SetImage(BulletBubbleType type);
    /// From where the power-ups fly to their button.
    Image& GetPreviewImageTarget() const { return *previewBubbleViewImage; }

    void Describe(FieldVisitor& fields) override;

private:
    // GetPreviewImageTarget dereferences this without a check, so it must be set before a flight
    // asks for its starting place.
    Ref<Image> previewBubbleViewImage;
};

class BubblePurchaseBoosterPopupElements : public BubblePurchasePopupElements
{
public:
    void SetBoosterType(BubblePreLevelBoosterType type);

    void Describe(FieldVisitor& fields) override;

private:
    Ref<Image> boosterImage;
    std::vector<BoosterTypeImageMapping> boosterImageMappingList;
};

} // namespace vorpex
