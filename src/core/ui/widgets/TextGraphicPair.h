// A picture with a text beside it.
#pragma once

#include "core/localization/LocString.h"
#include "platform/draw/Texture.h"
#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

#include <memory>
#include <string>

namespace vorpex
{

// Holds a picture and the key of its text, not the words themselves. They are looked up each time
// text() is called.
struct KESTextGraphicDefinition {
    std::shared_ptr<Sprite> sprite;
    LocKey textKey{};

    std::string text() const { return LocStringExtentions::Get(textKey); }
    void Describe(FieldVisitor& fields);
};

class KESTextGraphicPair : public Component
{
public:
    Ref<Image> image;
    Ref<TextLabel> label;

    // The text is looked up here and passed on as a plain string, so a change of language needs
    // another call.
    void SetImageAndText(const KESTextGraphicDefinition& definition)
    {
        SetImageAndText(definition.sprite, definition.text());
    }
    void SetImageAndText(std::shared_ptr<Sprite> sprite, std::string text);
    void Describe(FieldVisitor& fields) override;
};

} // namespace vorpex
