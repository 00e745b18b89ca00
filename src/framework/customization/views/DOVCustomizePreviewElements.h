#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "framework/customization/DOVCustomizationCategory.h"
#include "platform/base/Listener.h"
#include "platform/base/OrderedMap.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

using CustomizationChoices =
    OrderedMap<std::shared_ptr<DOVCustomizationCategory>, DOVCustomizationCategory::Option>;

/// One layout of the preview. A game derives from it to draw the chosen options.
class DOVCustomizePreviewElements : public KESMultiLayoutElementBase
{
public:
    void SetChoices(const CustomizationChoices& choices);
    void SetCancelButtonCB(const Listener<>& callback);
    void SetApplyChangesButtonCB(const Listener<>& callback);
    /// Also while another layout is displayed.
    virtual void HandleLayoutChanged(const KESLayout&) {}
    /// Frees what the preview has loaded; safe to call twice.
    virtual void CleanupResources() = 0;
    void Describe(FieldVisitor& fields) override;

protected:
    virtual void LoadPreviewForChoices(const CustomizationChoices& choices) = 0;
    void OnDestroyed() override { CleanupResources(); }

private:
    Ref<Button> cancelButton;
    Ref<Button> applyButton;
};

} // namespace vorpex
