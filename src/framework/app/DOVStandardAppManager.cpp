#include "framework/app/DOVStandardAppManager.h"

#include "core/managers/KESIStorage.h"

namespace vorpex
{

void DOVStandardAppManager::OnFirstUpdateFinished()
{
    KESAppManager::OnFirstUpdateFinished(); // listeners still see the first start as such
    hasEverPerformedATTPromptStartupDelay = true;
}

void DOVStandardAppManager::SaveMyData(KESIStorageWriter& argWriter)
{
    KESAppManager::SaveMyData(argWriter);
    argWriter.SetBool(HAS_EVER_PERFORMED_ATT_PROMPT_STARTUP_DELAY_KEY, hasEverPerformedATTPromptStartupDelay);
}

void DOVStandardAppManager::LoadMyData(KESIStorageReader& argReader)
{
    KESAppManager::LoadMyData(argReader);
    hasEverPerformedATTPromptStartupDelay =
        argReader.GetBool(HAS_EVER_PERFORMED_ATT_PROMPT_STARTUP_DELAY_KEY, false);
}

} // namespace vorpex
