#pragma once

#include "core/assets/KESStringBackedAsset.h"
#include "core/localization/LocKey.h"
#include "framework/ui/DOVMessageBoxButtonStyleData.h"
#include "services/privacy/KESUserDataRightsManager.h"

namespace vorpex
{

class DOVUserDataRightsConfirmationController;

/// What happens behind the entries of the data-rights menu. Each flow first checks that the server is there,
/// and sends the consent once more before its own request. The loading indicator shows while it waits; any
/// failed step ends in an error box. All texts are English.
class DOVUserDataRightsManager : public KESUserDataRightsManager
{
public:
    static Ref<DOVUserDataRightsManager> dovInstance()
    {
        return dynamic_cast<DOVUserDataRightsManager*>(instance.Get());
    }

    KESEvent<> onPortabilityRequestPromptShow;
    KESEvent<> onPortabilityRequestSubmitted; // before the answer
    KESEvent<> onRevocationPromptShown;
    KESEvent<> onDeleteMyDataPromptShown;
    KESEvent<> onCaliforniaRightsSettingChanged;

    /// Shows how far the last request for a copy has got, or makes a new one.
    void BeginPortabilityRequestFlow();
    // These two end on a screen that can't be left, with the local data deleted and saving switched off.
    void BeginRevocationRequestFlow();
    void BeginDeleteMyDataFlow();

    void ShowCaliforniaRightsPopup();
    /// Call when the new choice is stored: tells the server and the player.
    void OnCaliforniaRightsSettingChanged();

    void Describe(FieldVisitor& fields) override;

private:
    /// The texts of a flow that ends with the player's data deleted.
    struct Farewell {
        LocKey warningTitle;
        LocKey warning;
        LocKey title;
        LocKey wordToType;
        LocKey lastWords;
    };
    using Request = void (KESUserDataRightsManager::*)(const OnDone&);

    /// Sends a request behind the loading indicator, and goes on when it succeeds.
    void Await(Request request, std::function<void()> nextStep);
    void StartLoadingIndicator();
    void StopLoadingIndicator();
    template <class Screen> Screen& MakeScreen(const KESStringBackedAsset& argTemplate);
    DOVUserDataRightsConfirmationController& MakeConfirmation(LocKey title, LocKey text, LocKey word);
    void ShowErrorPopup();

    void ConfirmPortabilityRequest();
    void SubmitPortabilityRequest();
    void ShowPortabilityStatus(bool hasSucceeded, KESPortabilityRequestStatuses status);

    void WarnOfFarewell(const Farewell& texts, Request request);
    void ConfirmFarewell(const Farewell& texts, Request request);
    void ShowLastWords(const Farewell& texts);

    KESStringBackedGameObjectAsset userDataRightsConfirmationTemplate;
    KESStringBackedGameObjectAsset userDataRightsRequestStatusTemplate;
    KESStringBackedGameObjectAsset userDataRightsRevokedTemplate;
    KESStringBackedGameObjectAsset userDataRightsOptOutTemplate;
    MessageBoxButtonColor affirmativeButtonColor = MessageBoxButtonColor::Red;
    std::uint32_t lastLoadingOperation = 0; // 0: none
};

} // namespace vorpex
