#pragma once

#include "core/localization/LocString.h"
#include "platform/base/EnumNames.h"
#include "platform/scene/Component.h"

#include <optional>

namespace vorpex
{

class TextBlock;

/// Shows a translated text in the label on the same object. Writes the designer's key into the label of its
/// object (in the interface or in the world) whenever the object becomes active. Code may put another key in
/// its place for a while.
class LocalizeText : public Component
{
public:
    enum class StringModification { None, ToUpper, ToLower };

    bool isSetInCode = false; // the label belongs to code: nothing is written without an override
    StringModification stringMod = StringModification::None;
    LocKey locKeyId{};

    /// Numbers among the arguments are written as the player's country does.
    template <class... Args> void SetOverrideId(LocKey locKeyOverride, const Args&... formatArgs)
    {
        SetOverride(locKeyOverride, {FormatArgument(formatArgs)...});
    }
    template <class... Args> void SetOverrideId(const LocString& locString, const Args&... formatArgs)
    {
        SetOverride(locString.locKey(), {FormatArgument(formatArgs)...});
    }
    void SetOverride(LocKey key, std::vector<FormatArgument> formatArgs);
    /// Back to the designer's key.
    void RevertOverride();
    void ApplyLocalizationChange();

    /// For an owner to bind to KESLocalization's events. Otherwise a new language shows at the next
    /// activation.
    void HandleLocalizationWillChange();
    void HandleLocalizationChanged();

    void Describe(FieldVisitor& fields) override;

protected:
    void OnEnabled() override;

private:
    bool BelongsToCode() const { return isSetInCode && !isOverriden; }
    LocKey ActiveKey() const { return isOverriden ? locKeyOverrideId : locKeyId; }
    TextBlock* TargetText() const;
    void Write(TextBlock& label, std::string text);
    std::string WithDesignersSizes(const TextBlock& label, const std::string& text);

    bool isOverriden = false;
    LocKey locKeyOverrideId{};
    std::vector<FormatArgument> overrideParams;
    std::optional<std::vector<std::string>> origSizeTags; // "<size=60" of the designer's text, in order
};
VORPEX_ENUM_NAMES(LocalizeText::StringModification, None, ToUpper, ToLower);

} // namespace vorpex
