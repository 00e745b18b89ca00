#include "framework/ui/results/DOVResultsElements.h"

#include "core/ui/widgets/Buttons.h"
#include "core/ui/widgets/KESImageFlasher.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{
namespace
{
VORPEX_COMPONENT(DOVResultsElements);

constexpr float FLASH_INTENSITY = 0.8f;
constexpr float FLASH_CYCLE_SECONDS = 1.5f;
constexpr float FLASH_FULL_INTENSITY_TIME = 0.2f;

void ShowLabel(const Ref<TextLabel>& label, const std::string& text, bool isShown)
{
    if (!label)
        return;
    label->Object().SetActive(isShown);
    if (isShown)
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
    ShowLabel(subHeaderLabel, "", false);
    ShowLabel(leaderboardSubheaderLabel, "", false);
    restingY = contentsContainer->AnchoredPosition().y;
}

void DOVResultsElements::SetHeaderText(const std::string& argText)
{
    ShowLabel(headerLabel, argText, !argText.empty());
}

void DOVResultsElements::SetSubHeaderText(const std::string& argText, bool argIsNewHighScore)
{
    ShowLabel(leaderboardSubheaderLabel, argText, !argIsNewHighScore);
    if (subHeaderParentObject)
        subHeaderParentObject->SetActive(argIsNewHighScore);
    if (argIsNewHighScore)
        for (const Ref<TextLabel>& label : subHeaderLabelsBlue)
            label->SetText(argText);
}

void DOVResultsElements::SetInfoText(const std::string& argText)
{
    ShowLabel(subHeaderLabel, argText, true);
}

void DOVResultsElements::InsertTableEntries(const DOVResultsData& argData)
{
    leftColumnTitle->SetText(argData.leftColumnTitle);
    rightColumnTitle->SetText(argData.rightColumnTitle);
    for (std::size_t i = 0; i < resultRows.size(); ++i) {
        const bool hasData = i < argData.resultRows.size();
        resultRows[i]->SetVisible(hasData);
        if (hasData)
            resultRows[i]->Configure(argData.resultRows[i], i == 0 && Object().IsSwitchedOn());
    }
}

void DOVResultsElements::SetResultIcon(int argIndex)
{
    for (int index = 0; const Ref<SceneObject>& icon : resultIcons)
        icon->SetActive(index++ == argIndex);
}

void DOVResultsElements::SetNextDealButtonFlashing(bool argIsFlashing)
{
    if (nextDealFlasher)
        nextDealFlasher->SetFlashing(argIsFlashing, FLASH_INTENSITY, FLASH_CYCLE_SECONDS,
                                     FLASH_FULL_INTENSITY_TIME);
}

void DOVResultsElements::PositionLeaderboardButton()
{
    if (!leaderboardContainer)
        return;
    Layout::RebuildNow(GetRectTransform());
    leaderboardContainer->SetParent(&contentsContainer->Object(), SceneObject::Pose::KeepWorld);
    leaderboardContainer->MoveInFrontOfSiblings();
}

void DOVResultsElements::AdjustResultsScreenPositionForCrossPromoTray(float argY)
{
    contentsContainer->SetAnchoredPosition({contentsContainer->AnchoredPosition().x, argY});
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
