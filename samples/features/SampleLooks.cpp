// Backgrounds and mats that the player picks, previews and keeps.
#include "core/localization/LocKeys.h"
#include "core/managers/Saved.h"
#include "framework/customization/DOVBackgroundOption.h"
#include "framework/customization/views/DOVCustomizePreviewController.h"
#include "framework/customization/views/picker/DOVCustomizePickerController.h"
#include "framework/ui/toolbar/DOVToolbarController.h"
#include "platform/ui/RawImage.h"
#include "samples/game/SampleFeature.h"
#include "samples/game/SampleTable.h"
#include "samples/game/SampleUIManager.h"

namespace vorpex
{

/// Stands beside a raw image, and keeps an option's picture fitted to it.
class SampleOptionPicture : public Component
{
public:
    // Adds the component on first use, so an image need not be set up with one, and later calls
    // find the same component with its present option.
    static SampleOptionPicture& Of(const RawImage& image)
    {
        return image.Object().GetOrAddComponent<SampleOptionPicture>();
    }

    /// Null unloads the picture.
    void Show(const DOVCustomizationCategory::Option& argOption)
    {
        // An option of another type becomes null here, just as a null option does, and the image
        // is then left without a texture.
        option = std::dynamic_pointer_cast<DOVBackgroundOption>(argOption);
        // The handle is a member so that the picture stays loaded while the image shows it.
        // Assigning a new one lets go of the old.
        picture = option ? option->LoadBackground() : nullptr;
        Target().texture = picture ? picture->asset() : nullptr;
        // The rect is the same as before, but the part to show depends on the option as well as on
        // the size.
        OnRectChanged();
    }

protected:
    void OnEnabled() override { OnRectChanged(); }
    void OnRectChanged() override
    {
        // Enabling or a layout change can come before an option was shown, or after it was taken
        // away.
        if (!option)
            return;
        const Vector2 size = GetRectTransform().Size();
        Target().shownPart = option->GetUVRectForBackground(size.x, size.y);
    }

private:
    RawImage& Target() const { return *Object().GetComponent<RawImage>(); }

    std::shared_ptr<DOVBackgroundOption> option;
    DOVBackgroundOption::TextureHandle picture;
};

class SamplePreviewElements : public DOVCustomizePreviewElements
{
public:
    void CleanupResources() override
    {
        // Looks the component up instead of calling Of, which would add one to images that have
        // never shown a picture. Empty references are passed over.
        for (const Ref<RawImage>& picture : pictures)
            if (auto* shown = picture ? picture->Object().GetComponent<SampleOptionPicture>() : nullptr)
                shown->Show(nullptr);
    }
    void Describe(FieldVisitor& fields) override
    {
        DOVCustomizePreviewElements::Describe(fields);
        VORPEX_REQUIRED_FIELDS(fields, pictures);
    }

protected:
    void LoadPreviewForChoices(const CustomizationChoices& choices) override
    {
        // The first choice goes to the first picture, the second to the second, and so on. A
        // layout with fewer pictures than there are choices throws at at().
        for (std::size_t index = 0; const auto& [category, option] : choices)
            SampleOptionPicture::Of(*pictures.at(index++)).Show(option);
    }

private:
    std::vector<Ref<RawImage>> pictures; // in the order of the categories
};
VORPEX_COMPONENT(SamplePreviewElements);

// The id in each Choice is the one record of what is in use. The categories hold functions that
// refer to those two members, so picker, preview and saving all work from the same ids, and the
// categories must not outlive this feature.
class SampleLooks : public SampleFeature
{
public:
    void DoFirstUpdate() override
    {
        SampleUIManager& ui = SampleUIManager::Get();
        // This order counts: ShowPicker opens on the first category.
        categories = {MakeCategory(LocKey::DOV_BACKGROUND, backgrounds, *ui.table->background),
                      MakeCategory(LocKey::DOV_TABLEAU, mats, *ui.table->mat)};
        // Loading restores just the ids, so the pictures are put on the table here, and saved
        // values have to be loaded by now. It also mends an unknown id: with options 1 and 2 and a
        // chosenId of 0, the active option is 1, and applying it stores 1.
        for (const Category& category : categories)
            category->Apply(category->activeOption());
        ui.AddToolbarButton(DOVToolbarButtonSlot::MidLeft, LocKey::DOV_THEMES,
                            Bind<&SampleLooks::ShowPicker>(*this));
    }

    void ListSaved(Saved& save) override
    {
        // The keys name the saved values, so renaming one would lose the player's earlier pick.
        for (Choice* choice : {&backgrounds, &mats})
            save.AnyInt(choice->saveKey, choice->chosenId);
    }

    void Describe(FieldVisitor& fields) override
    {
        SampleFeature::Describe(fields);
        VORPEX_REQUIRED_FIELDS(fields, picker, item, preview);
        // Both lists need at least one option, because the active option falls back on front().
        fields.Required("backgrounds", backgrounds.options);
        fields.Required("mats", mats.options);
        fields("backgroundGrids", backgrounds.grids);
        fields("matGrids", mats.grids);
    }

private:
    using Category = std::shared_ptr<DOVCustomizationCategory>;
    using Option = DOVCustomizationCategory::Option;

    struct Choice {
        const char* saveKey;
        std::vector<Option> options;
        std::vector<DOVCustomizePickerLayoutParams> grids;
        int chosenId = 0; // one that no option has stands for the first
    };

    Category MakeCategory(LocKey name, Choice& choice, RawImage& target) const
    {
        const auto createItem = [this] { return item->Instantiate<DOVCustomizeItem>(); };
        // Takes choice by reference, so that picking writes to the member that ListSaved saves. Id
        // and picture change together here, which keeps the saved value in step with the table.
        const auto apply = [&choice, target = Ref(target)](const Option& option) {
            choice.chosenId = option->uniqueId();
            SampleOptionPicture::Of(*target).Show(option);
        };
        // Looks the option up at each call, so the answer follows chosenId without being told of a
        // change.
        const auto getActive = [&choice] {
            const auto found =
                std::ranges::find(choice.options, choice.chosenId, &DOVCustomizationOption::uniqueId);
            return found != choice.options.end() ? *found : choice.options.front();
        };
        return std::make_shared<DOVCustomizationCategory>(name, choice.options, choice.grids, createItem,
                                                          apply, getActive);
    }

    void ShowPicker()
    {
        SampleUIManager& ui = SampleUIManager::Get();
        auto& view = *ui.InstantiateMultiLayoutUI<DOVCustomizePickerController>(picker);
        view.Configure(categories, categories.front());
        view.SetCancelButtonCB({view, [&ui, &view] { ui.DismissView(view); }});
        view.SetSelectionCB(Bind<&SampleLooks::ShowPreview>(*this));
        ui.ShowView(view, {.answersTaps = AnswersTaps::Soon});
    }

    /// When it has left, the picker frames what is in use again.
    void ShowPreview(const Category& category, const Option& option)
    {
        CustomizationChoices choices;
        // Mixes the tapped option with what is in use elsewhere: a tap on a mat while background 2
        // is in use previews that mat on background 2. Nothing is applied to the table here, so
        // chosenId stays as it was.
        for (const Category& each : categories)
            choices[each] = each == category ? option : each->activeOption();
        SampleUIManager& ui = SampleUIManager::Get();
        auto& view = *ui.InstantiateMultiLayoutUI<DOVCustomizePreviewController>(preview);
        view.Configure(choices);
        ui.ShowView(view, {.answersTaps = AnswersTaps::Soon});
    }

    std::shared_ptr<Template> picker;
    std::shared_ptr<Template> item;
    std::shared_ptr<Template> preview;
    Choice backgrounds{.saveKey = "Background"};
    Choice mats{.saveKey = "Mat"};
    CustomizationCategories categories;
};
VORPEX_COMPONENT(SampleLooks);

} // namespace vorpex
