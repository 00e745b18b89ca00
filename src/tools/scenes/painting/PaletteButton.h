#pragma once

#include "platform/ui/controls/Button.h"
#include "tools/scenes/Forward.h"

namespace vorpex
{

/// A bubble, a shot or a brush to choose (the template "tools/painting/PaletteButton").
class PaletteButton : public Button
{
public:
    void SetPicture(std::shared_ptr<Sprite> picture);
    /// Shown below the picture; it also names the object.
    void SetCaption(const std::string& caption);
    /// The chosen one's picture is larger.
    void ShowAsChosen(bool isChosen);

    void Describe(FieldVisitor& fields) override;

private:
    Ref<Image> icon;
    Ref<TextLabel> label;
};

} // namespace vorpex
