#include "framework/audio/DOVAudioManager.h"
#include "platform/scene/Describe.h"

namespace vorpex
{

/// For a game without sounds of its own. The record `audio/framework` has a clip for each moment.
class DOVStandardAudioManager : public DOVAudioManager
{
public:
    DOVAudioHooks& dovAudioHooks() override { return *audioHooks; }
    void Describe(FieldVisitor& fields) override
    {
        DOVAudioManager::Describe(fields);
        VORPEX_REQUIRED_FIELDS(fields, audioHooks);
    }

private:
    std::shared_ptr<DOVAudioHooks> audioHooks;
};
VORPEX_COMPONENT(DOVStandardAudioManager);

} // namespace vorpex
