#pragma once

#include "platform/draw/Texture.h"
#include "platform/scene/DataAsset.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace vorpex
{

/// Small pictures inside texts. Pictures for <sprite> tags, by name and by number:
/// `Load<SpriteSet>("sprites/BubbleIcons")`. The same names in two sets let a text switch, say, between
/// bubbles with and without symbols.
class SpriteSet : public DataAsset
{
public:
    struct Entry {
        std::string name;
        std::shared_ptr<Sprite> sprite;
        float height = 1.2f; // em
        void Describe(FieldVisitor& fields);
    };
    std::vector<Entry> sprites;
    /// Another set, whose sprites this one has too, except for those with the same names.
    std::shared_ptr<SpriteSet> base;

    /// Ignores letter case, since some texts are shown in capitals.
    const Entry* Find(std::string_view name) const;
    const Entry* At(int index) const;

    void Describe(FieldVisitor& fields) override;
    void OnLoaded() override;
};

} // namespace vorpex
