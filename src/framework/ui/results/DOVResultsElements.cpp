/*
 * Fills one layout of the results screen and moves its contents up or back. Init must come first:
 * it hides the parts that not every result uses and notes the resting height to which
 * ResetResultsScreenPosition returns. Optional labels and containers are tested for null, whereas
 * required ones are used directly.
 */
#include "framework/ui/results/DOVResultsElements.h"

#include "core/ui/widgets/Buttons.h"
#include "core/ui/widgets/KESImageFlasher.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVResultsElements);

namespace
{

constexpr float FLASH_INTENSITY = 0.8f;
constexpr float FLASH_CYCLE_SECONDS = 1.5f;
constexpr float FLASH_FULL_INTENSITY_SECONDS = 0.2f;

/// An empty text hides the label.
void ShowLabel(const Ref<TextLabel>& label, const std::string& text)
{
    if (!label)
        return;
    label->Object().SetActive(!text.empty());
    label->SetText(text);
}

} // namespace

void DOVResultsElements::Init()
{
    if (!nextDealFlasher)
        nextDealFlasher = buttonTwo->Object().GetComponent<KESImageFlasher>();
    for (const Ref<SceneObject>& part : {leaderboardContainer, subHeaderParentObject})
        if (part)
            part->SetActive(false);
    ShowLabel(subHeaderLabel, "");
    ShowLabel(leaderboardSubheaderLabel, "");
    // Read before any shift for the tray, or the shifted height would count as the resting one.
    restingY = contentsContainer->AnchoredPosition().y;
}

void DOVResultsElements::SetHeaderText(const std::string& text)
{
    ShowLabel(headerLabel, text);
}

void DOVResultsElements::SetSubHeaderText(const std::string& text, bool isNewHighScore)
{
    // The two kinds of sub-header exclude each other. A new high score empties and hides the plain
    // label and shows the blue ones; otherwise their parent is hidden and they keep their old
    // text.
    ShowLabel(leaderboardSubheaderLabel, isNewHighScore ? "" : text);
    if (subHeaderParentObject)
        subHeaderParentObject->SetActive(isNewHighScore);
    if (isNewHighScore)
        for (const Ref<TextLabel>& label : subHeaderLabelsBlue)
            label->SetText(text);
}

void DOVResultsElements::SetInfoText(const std::string& text)
{
    ShowLabel(subHeaderLabel, text);
}

void DOVResultsElements::InsertTableEntries(const DOVResultsData& data)
{
    leftColumnTitle->SetText(data.leftColumnTitle);
    rightColumnTitle->SetText(data.rightColumnTitle);
    // Counts the rows of the template: if it has 5 and the data 3, the last two are hidden; if the
    // data has 8, three are left out.
    for (std::size_t i = 0; i < resultRows.size(); ++i) {
        const bool hasData = i < data.resultRows.size();
        resultRows[i]->SetVisible(hasData);
        // Every layout receives the data, so sound is limited to the first row of the one that is
        // switched on; otherwise several beats would overlap.
        if (hasData)
            resultRows[i]->Configure(data.resultRows[i], i == 0 && Object().IsSwitchedOn());
    }
}

void DOVResultsElements::SetResultIcon(int index)
{
    for (int place = 0; const Ref<SceneObject>& icon : resultIcons)
        icon->SetActive(place++ == index);
}

void DOVResultsElements::SetNextDealButtonFlashing(bool isFlashing)
{
    // Still null if Init found no flasher on the second button.
    if (nextDealFlasher)
        nextDealFlasher->SetFlashing(isFlashing, FLASH_INTENSITY, FLASH_CYCLE_SECONDS,
                                     FLASH_FULL_INTENSITY_SECONDS);
}

void DOVResultsElements::PositionLeaderboardButton()
{
    if (!leaderboardContainer)
        return;
    // The move below keeps the container's place in the world, so that place must be up to date
    // first.
    Layout::RebuildNow(GetRectTransform());
    leaderboardContainer->SetParent(&contentsContainer->Object(), SceneObject::Pose::KeepWorld);
    leaderboardContainer->MoveInFrontOfSiblings();
}

void DOVResultsElements::AdjustResultsScreenPositionForCrossPromoTray(float y)
{
    // Replaces the height instead of adding to it, so repeated calls don't pile up: 80 and then
    // 100 leaves 100.
    contentsContainer->SetAnchoredPosition({contentsContainer->AnchoredPosition().x, y});
}

void DOVResultsElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, headerLabel, contentsContainer, leftColumnTitle, rightColumnTitle,
                           resultRows, buttonOne, buttonTwo);
    VORPEX_FIELDS(fields, leaderboardContainer, leaderboardSubheaderLabel, subHeaderLabel,
                  subHeaderParentObject, subHeaderLabelsBlue, nextDealFlasher, resultIcons);
}

} // namespace vorpex
