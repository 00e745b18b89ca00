// The player's picture, on the header's left button.
#include "core/app/KESAppManager.h"
#include "core/localization/LocString.h"
#include "core/managers/KESIStorage.h"
#include "framework/customization/views/avatars/DOVAvatarSelectorController.h"
#include "framework/ui/DOVStandardLazyLoadingDefinitions.h"
#include "samples/game/SampleFeature.h"
#include "samples/game/SampleUIManager.h"

namespace vorpex
{

class SampleAvatars : public SampleFeature
{
public:
    void DoFirstUpdate() override { ShowInHeader(); }
    void SaveMyData(KESIStorageWriter& argWriter) override { argWriter.SetInt(AVATAR_KEY, chosenId); }
    void LoadMyData(KESIStorageReader& argReader) override { chosenId = argReader.GetInt(AVATAR_KEY, 0); }
    void Describe(FieldVisitor& fields) override
    {
        SampleFeature::Describe(fields);
        VORPEX_FIELDS(fields, avatars);
    }

private:
    static constexpr const char* AVATAR_KEY = "Avatar";

    int ChosenIndex() const
    {
        const auto found = std::ranges::find(avatars, chosenId, &DOVAvatarDefinition::GetUniqueID);
        return found != avatars.end() ? static_cast<int>(found - avatars.begin()) : 0;
    }

    void ShowInHeader()
    {
        SampleUIManager::Get().AddHeaderButton(HeaderButton::Left, avatars.at(ChosenIndex()).GetAvatarSprite(),
                                               Bind<&SampleAvatars::ShowSelector>(*this));
    }

    void ShowSelector()
    {
        SampleUIManager& ui = SampleUIManager::Get();
        auto& selector = *ui.InstantiateMultiLayoutUI<DOVAvatarSelectorController>(ui.PrefabDefs().avatarSelectorPath);
        selector.LoadWithAvatarDefinitions(avatars);
        selector.SetData(ChosenIndex());
        selector.SetTitleText(LocStringExtentions::Get(LocKey::DOV_YOU));
        selector.SetHeaderText(LocStringExtentions::Get(LocKey::DOV_AVATAR_SELECTION));
        selector.SetEditNameVisible(false); // the sample's player has no name
        selector.SetOnBackButtonPressed({selector, [&selector] { selector.Dismiss(); }});
        selector.SetOnDoneButtonPressed({selector, [this, &selector](int id) {
                                             if (selector.Dismiss())
                                                 Choose(id);
                                         }});
        ui.ShowView(selector);
    }

    void Choose(int argId)
    {
        chosenId = argId;
        KESAppManager::instance->SaveApplicationState(false, false);
        ShowInHeader();
    }

    std::vector<DOVAvatarDefinition> avatars;
    int chosenId = 0; // one that no avatar has stands for the first
};
VORPEX_COMPONENT(SampleAvatars);

} // namespace vorpex
