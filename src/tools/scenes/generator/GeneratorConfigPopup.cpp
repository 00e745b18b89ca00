/*
 * Generates a batch of levels in the background and saves them as a collection for the level
 * picker. The Generate button settles the file name, then starts the run; OnFrame watches it and,
 * when it is over, collects the levels, saves them and closes the dialog. Two members hold the
 * state: generation is set only during a run, and levels left in levelCollection without a run
 * mean that a save failed. In that second state the same button saves again instead of generating.
 */
#include "tools/scenes/generator/GeneratorConfigPopup.h"

#include "game/session/BubbleScore.h"
#include "platform/base/Format.h"
#include "platform/base/Numbers.h"
#include "platform/base/Text.h"
#include "platform/device/KeyValueStore.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/InputField.h"
#include "tools/library/CollectionFiles.h"
#include "tools/scenes/common/BubbleToolsDefinitions.h"
#include "tools/scenes/common/ToolFacts.h"
#include "tools/scenes/common/ToolScenes.h"
#include "tools/scenes/generator/GeneratorController.h"
#include "tools/scenes/widgets/ToolDialog.h"
#include "tools/scenes/widgets/ToolDiscardDialog.h"
#include "tools/scenes/widgets/ToolFileDialog.h"
#include "tools/scenes/widgets/ToolWindow.h"

#include <random>

namespace vorpex
{

VORPEX_COMPONENT(GeneratorConfigPopup);

// RangeKey(2) gives "GENERATOR_EXPORT_RANGE_2". The key holds only the position, so reordering
// rangeInputs would hand stored values to the wrong fields.
static std::string RangeKey(std::size_t index)
{
    return Format("GENERATOR_EXPORT_RANGE_{0}", index);
}

void GeneratorConfigPopup::OnCreated()
{
    dialog->applyButton->onClick += Bind<&GeneratorConfigPopup::OnGenerateButtonClicked>(*this);
    dialog->cancelButton->onClick += Bind<&GeneratorConfigPopup::OnCancelButtonClicked>(*this);
    // Shows what counts: of "0,9" that is 0.9, and of letters 0.
    for (const Ref<InputField>& input : rangeInputs)
        input->onEditingEnded += {*this, [this](const std::string&) { ShowRanges(GetExportParams()); }};
    saveLocationPathButton->onClick += Bind<&GeneratorConfigPopup::OnSaveLocationButtonClicked>(*this);
    RequestFrames();
}

void GeneratorConfigPopup::Show()
{
    const Path file = DesignFolders::PathOf(DesignFolder::Collections) / "LevelCollection.json";
    dialog->Show();
    // Forgets the file agreed on last time; otherwise TakeSaveLocation would replace it without
    // asking.
    saveFile = {};
    levelsDesiredInput->SetText("100");
    // Only the bare name is shown. TakeSaveLocation turns it back into a path in the collections
    // folder.
    saveLocationInput->SetText(DesignFolders::FirstFree(file).stem().string());
    progressBarContainer->SetActive(false);
    ShowNotice({}, "Generate");
}

void GeneratorConfigPopup::OnFrame(float)
{
    if (!generation)
        return;
    // A run that has stopped by itself ends in the same way as a cancelled one.
    if (generation->IsExecuting())
        ShowProgress();
    else
        EndGeneration();
}

void GeneratorConfigPopup::LoadData()
{
    // The defaults go in first because the text in each field is the fallback for a key that isn't
    // stored.
    SetExportDefaults();
    for (std::size_t index = 0; index < rangeInputs.size(); ++index)
        rangeInputs[index]->SetText(
            KeyValueStore::Shared().GetText(RangeKey(index), rangeInputs[index]->Text()));
}

void GeneratorConfigPopup::SaveData()
{
    for (std::size_t index = 0; index < rangeInputs.size(); ++index)
        KeyValueStore::Shared().SetText(RangeKey(index), rangeInputs[index]->Text());
    if (!generation)
        return;
    // A copy of what the run has found up to now. The run goes on, and EndGeneration later
    // replaces this list with the final one.
    levelCollection.candidateLevels = generation->GetLevels();
    if (std::string problem; !levelCollection.candidateLevels.empty() && !SaveCollection(problem))
        window->ShowProblem(problem);
}

// Ending a run also tries to save it. A successful save empties the candidates, so any that are
// left here are in no file, and the designer is asked before open is called.
void GeneratorConfigPopup::Leave(Listener<> open)
{
    if (generation)
        EndGeneration();
    if (levelCollection.candidateLevels.empty())
        return open();
    window->discardDialog->AskToDiscard("The generated levels are in no file.", std::move(open));
}

// The fields.

void GeneratorConfigPopup::ShowRanges(GeneratorExportParams ranges)
{
    std::size_t index = 0;
    // Each visited value moves on to the next field, so the fields must stand in the order of
    // DescribeValues. With too few fields, at() throws.
    const auto show = [&](std::string_view, auto value) {
        rangeInputs.at(index++)->SetText(ShortestText(static_cast<float>(value)));
    };
    ranges.DescribeValues(show);
}

GeneratorExportParams GeneratorConfigPopup::GetExportParams() const
{
    std::size_t index = 0;
    const auto read = [&]<class Number>(std::string_view, Number& value) {
        // "0,9" becomes "0.9" and is read as 0.9; "abc" can't be parsed and counts as 0.
        const double number = ParseReal(ReplaceAll(rangeInputs.at(index++)->Text(), ",", ".")).value_or(0);
        if constexpr (std::is_integral_v<Number>)
            value = ToInt(number);
        else
            value = static_cast<Number>(number);
    };
    GeneratorExportParams exportParams;
    exportParams.DescribeValues(read);
    return exportParams;
}

void GeneratorConfigPopup::OnSaveLocationButtonClicked()
{
    const auto take = [this](const Path& file) {
        saveLocationInput->SetText(file.stem().string());
        // The path chosen in the dialog counts as agreed, so TakeSaveLocation won't ask about it
        // again while the name still leads there.
        saveFile = WorkFile(file);
    };
    window->fileDialog->AskToSave("Save the collection as", DesignFolder::Collections,
                                  saveLocationInput->Text(), {*this, take});
}

// Returns true only when the run may start at once. A bad name leaves a notice; an existing file
// opens a question, and its answer starts the click over.
bool GeneratorConfigPopup::TakeSaveLocation()
{
    std::string problem;
    const auto file =
        DesignFolders::FileFor(DesignFolder::Collections, Trim(saveLocationInput->Text()), problem);
    if (!file) {
        noticeText->SetText(problem);
        return false;
    }
    if (*file == saveFile.path)
        return true;
    // The overload with an error code doesn't throw; a path that can't be examined counts as free.
    if (std::error_code unreadable; std::filesystem::exists(*file, unreadable)) {
        // Copies the path, since the local is gone when the answer comes. Setting saveFile first
        // lets the repeated click pass the comparison above instead of asking again.
        const auto replace = [this, file = *file] {
            saveFile = WorkFile(file);
            OnGenerateButtonClicked();
        };
        window->discardDialog->AskToReplace(*file, *saveLocationInput, {*this, replace});
        return false;
    }
    saveFile = WorkFile(*file);
    return true;
}

void GeneratorConfigPopup::ShowNotice(std::string notice, std::string verb)
{
    noticeText->SetText(std::move(notice));
    dialog->applyButton->Object().GetComponentInChildren<TextLabel>()->SetText(std::move(verb));
}

// The run.

void GeneratorConfigPopup::OnGenerateButtonClicked()
{
    // The run is checked first, so a click during one opens no question about the file.
    if (generation || !TakeSaveLocation())
        return;
    if (levelCollection.candidateLevels.empty())
        StartGeneration();
    else
        SaveAndClose(); // another try after a save that failed
}

// During a run this stops it and keeps the levels found. Otherwise it closes the dialog, after a
// question if there are unsaved levels.
void GeneratorConfigPopup::OnCancelButtonClicked()
{
    if (generation)
        EndGeneration();
    else
        Leave(Bind<&GeneratorConfigPopup::Close>(*this));
}

void GeneratorConfigPopup::StartGeneration()
{
    GenerationJob job{.parameters = generator->parameters,
                      .exportParams = GetExportParams(),
                      .scoringParameters = *generator->definitions->scoringParameters,
                      .numCols = generator->gameBoard.numCols,
                      .shooterToBottomRowDist = generator->gameBoard.shooterToBottomRowDist,
                      .shouldUseOriginalColors = generator->gameBoard.shouldUseOriginalColors,
                      .sourceName = generator->SourceName()};
    // Both "abc" and "-5" give 0.
    numLevelsWanted = std::max(ParseInt(levelsDesiredInput->Text()).value_or(0), 0);
    // One for the window.
    const int numThreads = std::max(static_cast<int>(std::thread::hardware_concurrency()) - 1, 1);
    // With 8 hardware threads, 7 generate. hardware_concurrency may return 0 when the number is
    // unknown, and the lower bound of 1 covers that as well as a single core.
    generation = std::make_unique<BatchGeneration>(std::move(job), numLevelsWanted, std::random_device()(),
                                                   numThreads);

    // Locked until EndGeneration, so that the fields keep showing what the run was started with.
    inputs->SetInteractable(false);
    dialog->applyButton->SetInteractable(false);
    progressBarContainer->SetActive(true);
    ShowProgress();
}

void GeneratorConfigPopup::ShowProgress()
{
    const BatchGeneration::Progress progress = generation->GetProgress();
    // 25 of 100 levels fill a quarter of the bar. The lower bound of 1 avoids a division by zero
    // when no levels are wanted.
    progressBarImage->fillAmount =
        static_cast<float>(progress.numLevels) / static_cast<float>(std::max(numLevelsWanted, 1));
    progressBarText->SetText(Format("{0}/{1}", progress.numLevels, numLevelsWanted));
    ShowNotice(Format("{0} attempts. {1}", progress.numAttempts, progress.lastRejectionReason), "Generate");
}

// Needs a run; each caller checks for one. The run is cancelled before its levels are taken, and
// generation is cleared before saving, so that after a failed save the next click on the button
// isn't ignored.
void GeneratorConfigPopup::EndGeneration()
{
    generation->Cancel();
    levelCollection.candidateLevels = generation->GetLevels();
    generation = nullptr;
    inputs->SetInteractable(true);
    dialog->applyButton->SetInteractable(true);
    SaveAndClose();
}

bool GeneratorConfigPopup::SaveCollection(std::string& problem)
{
    // Another generator may have chosen the same free name, or the picker has sorted what is there.
    if (!saveFile.IsAsSeen())
        saveFile = WorkFile(DesignFolders::TakeFirstFree(saveFile.path));
    // On failure the candidates stay in memory for another try.
    if (!CollectionFiles::SaveLevelCollection(saveFile.path, levelCollection, problem))
        return false;
    // Notes the file as it is after this write. Otherwise IsAsSeen would fail at the next save,
    // and a run saved halfway by SaveData would end up in a second file.
    saveFile = WorkFile(saveFile.path);
    BubbleToolsUtil::HandCollectionToLevelPicker(saveFile.path);
    return true;
}

void GeneratorConfigPopup::SaveAndClose()
{
    // Reached when a run is cancelled early or finds nothing within the ranges. There is nothing
    // to retry, so the dialog closes.
    if (levelCollection.candidateLevels.empty()) {
        window->ShowProblem("No level was generated, so nothing is saved.");
        return Close();
    }
    // The dialog stays open with the button now reading "Save", so the designer can choose another
    // name or try again.
    if (std::string problem; !SaveCollection(problem))
        return ShowNotice(problem, "Save");
    // Must come before Close, which empties the list that is counted here.
    window->ShowStatus(Format("Saved {0} for the picker. Candidates: {1}",
                              BubbleToolsUtil::GetPathRelativeToProjectRoot(saveFile.path),
                              levelCollection.candidateLevels.size()));
    Close();
}

// Drops the candidates, saved or not, so callers must have settled their fate. The listeners run
// last, when the dialog is already hidden.
void GeneratorConfigPopup::Close()
{
    levelCollection.candidateLevels.clear();
    dialog->Hide();
    onClosed();
}

void GeneratorConfigPopup::Describe(FieldVisitor& fields)
{
    VORPEX_REQUIRED_FIELDS(fields, generator, window, dialog, inputs, levelsDesiredInput, saveLocationInput,
                           saveLocationPathButton, rangeInputs);
    VORPEX_REQUIRED_FIELDS(fields, progressBarContainer, progressBarImage, progressBarText, noticeText);
}

} // namespace vorpex
