/*
 * Lets the designer play a tool's board in the game or upload it to a numbered bucket. Connect
 * ties both buttons to a board, and LoadData and SaveData carry the bucket's number from one tool
 * to the next through the KeyValueStore. Problems and results go to the status line of the window
 * around the bar.
 */
#include "tools/scenes/widgets/TryOutBar.h"

#include "engine/level/BubbleBoard.h"
#include "platform/base/Format.h"
#include "platform/base/Numbers.h"
#include "platform/device/KeyValueStore.h"
#include "platform/scene/Describe.h"
#include "platform/ui/controls/InputField.h"
#include "tools/scenes/common/BubbleToolsControllerBase.h"
#include "tools/scenes/common/LevelSheet.h"
#include "tools/scenes/common/ToolScenes.h"
#include "tools/scenes/widgets/ToolWindow.h"

namespace vorpex
{

VORPEX_COMPONENT(TryOutBar);

static constexpr std::string_view UPLOAD_TO_BUCKET_NUMBER_KEY = "UPLOAD_TO_BUCKET_NUMBER_KEY";

// The listeners belong to the tool and hold a reference to the board, so the board must live as
// long as they do.
void TryOutBar::Connect(Component& tool, BubbleBoard& board)
{
    playButton->onClick += {tool, [this, &board] { Play(board); }};
    uploadToBucketButton->onClick += {tool, [this, &board] { Upload(board); }};
}

void TryOutBar::Play(const BubbleBoard& board) const
{
    ToolWindow& window = *Object().GetComponentInParents<ToolWindow>();
    window.tool->FinishAnalysis();
    if (std::string problem; BubbleToolsUtil::PlayInGame(board, problem))
        window.ShowStatus("The game opens in a window of its own.");
    else
        window.ShowProblem(problem);
}

void TryOutBar::Upload(BubbleBoard& board) const
{
    ToolWindow& window = *Object().GetComponentInParents<ToolWindow>();
    const int bucket = Bucket();
    // Catches both text that is no number, which gives -1, and the -99 that LoadData shows when no
    // number was ever stored.
    if (bucket < 0)
        return window.ShowProblem("Type the number of a bucket first, 0 or more.");
    window.tool->FinishAnalysis();
    // This is the tool's own board and not a copy, so the 50 shots stay after the upload.
    if (board.totalBulletsAllowed <= 0)
        board.totalBulletsAllowed = 50;
    // The number is copied, so the report names the bucket that was used even if the field has
    // changed by then.
    const auto report = [&window, bucket](const std::string& problem) {
        if (problem.empty())
            window.ShowStatus(Format("The level is in bucket {0}.", bucket));
        else
            window.ShowProblem("The upload has failed: " + problem);
    };
    // Shown before the upload starts, so it can't cover a report that comes at once.
    window.ShowStatus("Uploading...");
    BubbleToolsUtil::UploadLevelToBucket(board, bucket, {window, report});
}

void TryOutBar::LoadData()
{
    uploadToBucketInput->SetText(
        std::to_string(KeyValueStore::Shared().GetInt(UPLOAD_TO_BUCKET_NUMBER_KEY, -99)));
}

void TryOutBar::SaveData() const
{
    KeyValueStore::Shared().SetInt(UPLOAD_TO_BUCKET_NUMBER_KEY, Bucket());
}

int TryOutBar::Bucket() const
{
    return ParseInt(uploadToBucketInput->Text()).value_or(-1);
}

void TryOutBar::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, playButton, uploadToBucketButton, uploadToBucketInput);
}

} // namespace vorpex
