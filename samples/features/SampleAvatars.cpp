/*
 * Keeps the player's chosen avatar and name, and lets the player change both. A tap on the header
 * picture opens the selector, whose name button opens a message box for typing. Either change ends
 * in HandleChange, which rebuilds the header button and then tells the listeners of onChanged. The
 * choice is kept as an avatar's unique id rather than its place in the list, and both values are
 * saved through ListSaved.
 */
#include "samples/features/SampleAvatars.h"

#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "core/managers/Saved.h"
#include "core/util/StringExtensions.h"
#include "framework/customization/views/avatars/DOVAvatarSelectorController.h"
#include "framework/ui/DOVMessageBoxController.h"
#include "framework/ui/DOVStandardLazyLoadingDefinitions.h"
#include "platform/base/Text.h"
#include "platform/text/Font.h"
#include "samples/game/SampleAppManager.h"
#include "samples/game/SampleUIManager.h"

namespace vorpex
{
namespace
{

VORPEX_COMPONENT(SampleAvatars);

constexpr const char* AVATAR_KEY = "Avatar";
constexpr const char* PLAYER_NAME_KEY = "PlayerName";
constexpr int LONGEST_PLAYER_NAME = 14;

/// Without what a label would take for a tag.
std::string FitAsName(std::string text)
{
    std::erase(text, '<');
    // Runs on the text without its "<" signs, so "< Ann" first becomes " Ann" and then "Ann". A
    // name of nothing but such signs and blanks ends up empty, which Name() reads as no name
    // chosen.
    return StringExtensions::Truncate(Trim(text), LONGEST_PLAYER_NAME);
}

// Also true for an empty text, so Save stays enabled on an empty field and serves to go back to
// the default name.
bool CanBeShown(const std::string& text)
{
    return std::ranges::all_of(ToUtf32(text),
                               [](char32_t letter) { return Font::ForCharacter(letter) != nullptr; });
}

} // namespace

SampleAvatars& SampleAvatars::Get()
{
    // Both results are dereferenced unchecked, so the component has to sit at or below the app
    // manager's object before anyone calls this.
    return *SampleAppManager::Get().Object().GetComponentInChildren<SampleAvatars>();
}

std::string SampleAvatars::Name() const
{
    return chosenName.empty() ? LocStringExtentions::Get(LocKey::DOV_YOU) : chosenName;
}

int SampleAvatars::ChosenIndex() const
{
    // Avatar() passes this index to at(), so an empty list throws there even though the fallback
    // here is 0.
    const auto found = std::ranges::find(avatars, chosenId, &DOVAvatarDefinition::GetUniqueID);
    return found != avatars.end() ? static_cast<int>(found - avatars.begin()) : 0;
}

void SampleAvatars::ShowInHeader()
{
    SampleUIManager::Get().AddHeaderButton(HeaderButton::Left, Avatar(), {*this, [this] { ShowSelector(); }});
}

void SampleAvatars::ShowSelector()
{
    SampleUIManager& ui = SampleUIManager::Get();
    auto& selector =
        *ui.InstantiateMultiLayoutUI<DOVAvatarSelectorController>(ui.PrefabDefs().avatarSelectorPath);
    const auto choose = [this, &selector](int id) {
        // When the selector refuses to be dismissed, the choice is dropped as well, and neither
        // the id nor the header changes.
        if (!selector.Dismiss())
            return;
        chosenId = id;
        HandleChange();
    };
    selector.LoadWithAvatarDefinitions(avatars);
    // An index into the list goes in here, while choose gets a unique id back and stores it as
    // chosenId.
    selector.SetData(ChosenIndex());
    selector.SetTitleText(LocStringExtentions::Get(LocKey::DOV_CUSTOMIZE));
    selector.SetHeaderText(LocStringExtentions::Get(LocKey::DOV_AVATAR_SELECTION));
    selector.SetEditNameText(Name());
    selector.SetOnEditNameButtonPressed({selector, [this, &selector] { AskForName(selector); }});
    selector.SetOnBackButtonPressed({selector, [&selector] { selector.Dismiss(); }});
    selector.SetOnDoneButtonPressed({selector, choose});
    ui.ShowView(selector, {.answersTaps = AnswersTaps::Soon});
}

void SampleAvatars::AskForName(DOVAvatarSelectorController& selector)
{
    using LocStringExtentions::Get;
    DOVMessageBoxController& box = *SampleUIManager::Get().CreateMessageBox();
    // Shared between the two callbacks below, because both outlive this method: take stores the
    // latest text, and rename reads it on Save.
    const auto typed = std::make_shared<std::string>();
    const auto take = [typed, &box](const std::string& text) {
        *typed = text;
        box.SetInputErrorTextActive(!CanBeShown(text));
        box.SetButton2Interactable(CanBeShown(text));
    };
    const Listener<> rename(selector, [this, &selector, typed] {
        // The text is cleaned on saving, not while it is typed. The selector then gets Name()
        // rather than the typed text, so it shows the default when nothing is left.
        chosenName = FitAsName(*typed);
        selector.SetEditNameText(Name());
        HandleChange();
    });
    box.SetTitle(Get(LocKey::DOV_NICKNAME_EDIT_SETTINGS))
        .SetMainText(Get(LocKey::DOV_NAME_PROMPT_DESCRIPTION))
        .SetButton1(Get(LocKey::DOV_CANCEL), {}, MessageBoxButtonColor::Blue)
        .SetButton2(Get(LocKey::DOV_SAVE), rename, MessageBoxButtonColor::Green);
    box.SetInputErrorText(Get(LocKey::DOV_NAME_NOT_SHOWABLE_MESSAGE));
    box.SetInputField(InputField::ContentType::Standard, take);
    box.SetInputFieldActive(true);
    box.SetInputFieldCharacterLimit(LONGEST_PLAYER_NAME);
    // Starts from chosenName, not Name(): otherwise the translated default would stand in the
    // field and could be saved as a real name.
    box.SetInputFieldText(chosenName, true);
    SampleUIManager::Get().ShowView(box, {.answersTaps = AnswersTaps::Soon});
}

void SampleAvatars::HandleChange()
{
    ShowInHeader();
    onChanged.Trigger();
}

void SampleAvatars::ListSaved(Saved& save)
{
    save.AnyInt(AVATAR_KEY, chosenId);
    save(PLAYER_NAME_KEY, chosenName);
    // A stored name need not have come through AskForName, so it has to pass the same rules again.
    chosenName = FitAsName(chosenName);
}

void SampleAvatars::Describe(FieldVisitor& fields)
{
    SampleFeature::Describe(fields);
    VORPEX_FIELDS(fields, avatars);
}

} // namespace vorpex
