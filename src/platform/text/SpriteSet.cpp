/*
 * Looks up a text's pictures by name or number, in one list that OnLoaded completes with the base
 * set's entries.
 */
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
    VORPEX_FIELDS(fields, name, sprite, height);
}

void SpriteSet::Describe(FieldVisitor& fields)
{
    VORPEX_FIELDS(fields, sprites, base);
}

void SpriteSet::OnLoaded()
{
    // Added at the end, so this set's own numbers stay as they are. Find also sees what was added
    // before, so a repeated name or a second call adds nothing twice.
    if (base)
        for (const Entry& entry : base->sprites)
            if (!Find(entry.name))
                sprites.push_back(entry);
}

VORPEX_DATA_ASSET(SpriteSet);

} // namespace vorpex
