#include "framework/audio/DOVAudioManager.h"
#include "platform/scene/Describe.h"

namespace vorpex
{

/// The framework's sounds, and none of its own.
class SampleAudioManager : public DOVAudioManager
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
VORPEX_COMPONENT(SampleAudioManager);

} // namespace vorpex
