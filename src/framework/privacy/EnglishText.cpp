// `"EnglishText": { "key": "DOV_DONE" }` in a template: like LocalizeText, but in English whatever the
// player's language, as the legal texts around it are.
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/text/TextBlock.h"

namespace vorpex
{
namespace
{

class EnglishText : public Component
{
public:
    void Describe(FieldVisitor& fields) override { VORPEX_FIELDS(fields, key); }

protected:
    void OnCreated() override
    {
        Ref<TextBlock>(Object().GetComponent<TextBlock>())->SetText(LocStringExtentions::GetEnglish(key));
    }

private:
    LocKey key = LocKey::INVALID_KEY;
};
VORPEX_COMPONENT(EnglishText);

} // namespace
} // namespace vorpex
