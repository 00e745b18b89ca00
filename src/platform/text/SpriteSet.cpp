#include "platform/text/SpriteSet.h"

#include "platform/base/Text.h"

#include <algorithm>

namespace vorpex
{

const SpriteSet::Entry* SpriteSet::Find(std::string_view name) const
{
    const auto entry = std::ranges::find_if(
        sprites, [name](const Entry& candidate) { return EqualsIgnoringCase(candidate.name, name); });
    return entry == sprites.end() ? nullptr : &*entry;
}

const SpriteSet::Entry* SpriteSet::At(int index) const
{
    const bool exists = index >= 0 && index < static_cast<int>(sprites.size());
    return exists ? &sprites[static_cast<std::size_t>(index)] : nullptr;
}

void SpriteSet::Entry::Describe(FieldVisitor& fields)
{
    fields("name", name);
    fields("sprite", sprite);
    fields("height", height);
}

void SpriteSet::Describe(FieldVisitor& fields)
{
    fields("sprites", sprites);
}

static const RegisterDataAsset<SpriteSet> registration("SpriteSet");

} // namespace vorpex
