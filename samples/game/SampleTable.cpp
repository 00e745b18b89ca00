/*
 * Connects the playfield's buttons to the deal and the app manager, and shows the controls that
 * fit the deal's state. A click changes the deal, whose onChanged leads back to Refresh, so the
 * buttons don't touch the display themselves.
 */
#include "samples/game/SampleTable.h"

#include "core/time/KESDateTime.h"
#include "platform/base/Format.h"
#include "platform/scene/Describe.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"
#include "samples/game/SampleAppManager.h"
#include "samples/game/SampleDeal.h"

namespace vorpex
{

VORPEX_COMPONENT(SampleTable);

void SampleTable::OnStarted()
{
    SampleDeal& deal = *SampleDeal::instance;
    scoreButton->onClick += Bind<&SampleDeal::Score>(deal);
    winButton->onClick += Bind<&SampleDeal::Win>(deal);
    loseButton->onClick += Bind<&SampleDeal::Lose>(deal);
    skipButton->onClick += Bind<&SampleDeal::SkipEnding>(deal);
    nextDayButton->onClick += Bind<&SampleAppManager::GoToNextDay>(SampleAppManager::Get());
    // Refresh isn't called here; it first runs at the next change, such as the start of a deal.
    deal.onChanged += Bind<&SampleTable::Refresh>(*this);
    RequestFrames();
}

void SampleTable::OnFrame(float)
{
    // Asked anew each frame, so the label follows a change of date without being told.
    dateLabel->SetText(Format("{0:yyyy-MM-dd}", KESDateTime::Today()));
}

void SampleTable::Refresh()
{
    const bool isPlaying = SampleDeal::instance->IsInProgress();
    // After this, exactly one of the two is active: the group of four buttons during a deal, the
    // skip button after it.
    moves->SetActive(isPlaying);
    skipButton->Object().SetActive(!isPlaying);
}

void SampleTable::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, scoreButton, winButton, loseButton, nextDayButton, skipButton, moves,
                           dateLabel, background, mat);
}

} // namespace vorpex
