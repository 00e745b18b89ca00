/*
 * Offers a quantity of one power-up and, once it is bought, sends its picture from the popup to
 * the footer button and loads it into the shooter. SetupForPowerUpPurchase must come first, since
 * the type and quantity it stores later drive the analytics name and the flight. A successful
 * purchase starts the flight and then dismisses the popup. LoadBoughtPowerUp runs when the flight
 * ends, or at once when there can be none.
 */
#include "game/popups/shop/BubblePurchasePowerUpPopupController.h"

#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "game/hud/BubbleGameScreenFooterController.h"
#include "game/popups/coins/BubbleCollectEffects.h"
#include "game/screens/BubbleGameplayScreen.h"
#include "game/session/BubbleGameLogic.h"
#include "game/shooter/ShootingWidgetView.h"
#include "platform/ui/Image.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(BubblePurchasePowerUpPopupController);

namespace
{

// The defaults double as the texts of a type that has no row in the table.
struct PowerUpOfferTexts {
    BulletBubbleType type = BulletBubbleType::Invalid;
    LocKey header = LocKey::DOV_EMPTY_VALUE;
    LocKey body = LocKey::DOV_EMPTY_VALUE;
};
constexpr PowerUpOfferTexts POWER_UP_OFFER_TEXTS[] = {
    {BulletBubbleType::Sideways, LocKey::SHOP_POWERUP_HEADER_SIDEWAYS, LocKey::SHOP_POWERUP_BODY_SIDEWAYS},
    {BulletBubbleType::Rainbow, LocKey::SHOP_POWERUP_HEADER_RAINBOW, LocKey::SHOP_POWERUP_BODY_RAINBOW},
    {BulletBubbleType::Glitter, LocKey::SHOP_POWERUP_HEADER_GLITTER, LocKey::SHOP_POWERUP_BODY_GLITTER},
    {BulletBubbleType::Fireball, LocKey::SHOP_POWERUP_HEADER_FIREBALL, LocKey::SHOP_POWERUP_BODY_FIREBALL},
};

void LoadBoughtPowerUp(BulletBubbleType type)
{
    const BubbleGameplayScreen& screen = *BubbleGameplayScreen::instance();
    screen.GameScreenFooterController()->UpdatePowerUpViewCharge(true);
    // The charge display above is updated in either case, but a power-up can be switched on only
    // in a running game.
    if (!BubbleGameLogic::instance->IsGameInProgress())
        return; // given up during the flight
    BubbleGameLogic::instance->OnPowerUpToggled(true, type);
    screen.GetShootingWidgetView()->PlayPowerUpToggledPulse(true);
}

} // namespace

void BubblePurchasePowerUpPopupController::SetupForPowerUpPurchase(BulletBubbleType type, int quantity,
                                                                   int price)
{
    bulletBubbleType = type;
    purchaseQuantity = quantity;
    // Searches the rows by their type: Rainbow finds the second row, while Invalid finds none and
    // gets DOV_EMPTY_VALUE for both texts.
    const auto found = std::ranges::find(POWER_UP_OFFER_TEXTS, type, &PowerUpOfferTexts::type);
    const PowerUpOfferTexts texts = found != std::end(POWER_UP_OFFER_TEXTS) ? *found : PowerUpOfferTexts{};
    SetOffer(LocStringExtentions::Get(texts.header), LocStringExtentions::Get(texts.body), quantity, price);
    ForEachLayout(&Elements::SetImage, type);
}

std::string BubblePurchasePowerUpPopupController::GetPopupNameForAnalytics() const
{
    return Format("PowerUp Purchase Popup: {0}", NameOf(bulletBubbleType));
}

void BubblePurchasePowerUpPopupController::OnPurchaseSuccessful()
{
    // The flight has to start before the dismissal, because it reads its picture and starting
    // place from the displayed layout.
    FlyToButton();
    Dismiss();
}

void BubblePurchasePowerUpPopupController::FlyToButton() const
{
    constexpr float SECONDS_FOR_POPUP_TO_LEAVE = 0.25f;
    BubbleGameplayScreen& screen = *BubbleGameplayScreen::instance();
    const Image& picture = DisplayedLayout<Elements>().GetPreviewImageTarget();
    const Transform* button =
        screen.GameScreenFooterController()->GetPowerUpBulletViewContainerForType(bulletBubbleType);
    // An effect instance is requested only when both ends of the flight exist, a button to reach
    // and a sprite to show.
    BubbleCollectItemEffect* effect =
        button && picture.GetSprite() ? BubbleCollectItemEffect::GetEffectInstance() : nullptr;
    if (!effect)
        return LoadBoughtPowerUp(bulletBubbleType);

    effect->SetItemSpriteImage(picture.GetSprite());
    const TweenerPtr flight = effect->GetEffectTweener(
        purchaseQuantity, CollectSpot::Behind(picture.GetRectTransform()), {.position = button->Position()});
    // Added to the delay the effect has already set, not put in its place.
    flight->delay += SECONDS_FOR_POPUP_TO_LEAVE;
    // While tracked here, the flight makes the screen's IsAnimating return true.
    screen.InputBlockingTweenTracker().TrackTweener(flight);
    // Bound to the screen and given a copy of the type, so it doesn't depend on the popup, which
    // is dismissed during the flight.
    flight->onTweenCompleted += {screen, [type = bulletBubbleType] { LoadBoughtPowerUp(type); }};
    flight->Start();
}

} // namespace vorpex
