// The view stack with what every game of the framework shows: a header, toasts, message boxes.
#pragma once

#include "core/localization/LocKey.h"
#include "core/ui/KESUIManager.h"
#include "framework/ui/DOVHeaderController.h"
#include "framework/ui/DOVToastSystem.h"

namespace vorpex
{
class DOVMessageBoxController;

class DOVStandardUIManager : public KESUIManager, public DOVIGameToastBehavior
{
public:
    /// The view stack when it is one of this kind, else null.
    static Ref<DOVStandardUIManager> dovInstance()
    {
        return dynamic_cast<DOVStandardUIManager*>(instance.Get());
    }

    KESEvent<> onLastViewPopped; // no view stays shown

    Ref<DOVHeaderController> Header() const { return header; }
    Ref<DOVToastSystem> ToastSystem() const { return toastSystem; }
    void DequeueNextToast();

    /// New, not yet shown; null when its template is missing.
    virtual DOVMessageBoxController* CreateMessageBox() = 0;
    void ShowMessageBox(const KESMessageBoxConfig& argConfig) override;
    void ShowInternetConnectionRequired(Listener<> argOnDismiss = {}) override;
    void ShowAdNotAvailableMessage(Listener<> argOnConfirm = {}) override;
    void ShowNoSkippingAdMessage(Listener<> argOnConfirm = {}) override;

    // Silences the interface; the back key still works.
    void DisableInput();
    void EnableInput();

    virtual void SetHeaderButtonsInteractable(bool argAllow);

    // Questions of the toast system.
    bool CanEnqueueToast(const DOVToastBaseConfig& argConfig) override;
    bool CanDisplayToast() override;
    bool PerUpdateCanDismissToast() override;

    void DoFirstUpdate() override;
    void DoUpdate(const KESTimeVals& timeVals) override;
    void Describe(FieldVisitor& fields) override;

protected:
    void HandlePoppedView(KESIPresentableUIView& argView) override;
    // Steps of the first update.
    virtual void SetUpHeader();
    virtual void SetupToastSystem() {}

    Ref<DOVHeaderController> header;
    Ref<DOVToastSystem> toastSystem;

private:
    struct Message {
        LocKey title = LocKey::INVALID_KEY; // without one: the game's name
        LocKey text = LocKey::INVALID_KEY;
        LocKey button = LocKey::DOV_CLOSE;
        const char* image = nullptr;
    };
    void Tell(const Message& argMessage, Listener<> argAction);
};

} // namespace vorpex
