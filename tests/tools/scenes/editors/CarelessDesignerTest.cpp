// A designer who clicks here and there, often twice, and closes windows in the middle. Whatever he does,
// "Undo" leads back to the drawings with which he began.
#include "PaintingStage.h"
#include "platform/base/Text.h"
#include "tools/library/CollectionFiles.h"
#include "tools/scenes/widgets/ToolWindow.h"

#include <random>

namespace vorpex
{
namespace
{

using namespace BubbleToolsUtil;

// Takes random steps through three tools and keeps a diary of them. The steps depend on the seed
// alone, so a failure can be repeated with the seed that is printed with the diary.
struct CarelessDesigner : PaintingStage {
    explicit CarelessDesigner(unsigned seed) : random(seed)
    {
        std::string problem;
        const BubbleBoard level = BoardFrom("G G\n G");
        // Every folder that a step can load from gets a file of the same name, so one answer fits
        // all file dialogs.
        for (const DesignFolder folder : {DesignFolder::Levels, DesignFolder::Segments})
            DesignFiles::SaveLevel(designRoot.FileIn(folder, "other"), level, {}, problem);
        BubbleLevelCollection collection;
        collection.candidateLevels.assign(4, SaveDataToJson(level));
        const Path file = designRoot.FileIn(DesignFolder::Collections, "other");
        CollectionFiles::SaveLevelCollection(file, collection, problem);
        // Gives the picker four candidates to accept, reject or edit.
        HandCollectionToLevelPicker(file);
    }

    // Gives a number from 0 to count - 1; the count must not be zero.
    int Draw(int count) { return static_cast<int>(random() % count); }

    void TakeAnyStep()
    {
        static const std::vector<std::string> everywhere{"GeneratorTab", "LevelPickerTab", "LevelEditorTab",
                                                         "Key F5",       "Key Escape",     "Close"};
        // A step that stands here several times is drawn more often. In the level editor, "Undo"
        // has 4 of 12 places and is chosen in three of four draws, so it makes up a quarter of all
        // steps there.
        static const std::map<std::string_view, std::vector<std::string>> inTool{
            {GENERATOR_SCENE_PATH,
             {"Undo",
              "Undo",
              "Undo",
              "ClearAll",
              "EditLevel",
              "Load",
              "LoadSegment",
              "Key R",
              "Key U",
              "Phase Push",
              "Phase Push & Clear",
              "Phase Pop",
              "Phase Swap",
              "Phase Line",
              "Phase Clear Board",
              "Phase Pick Random Phase...",
              "SelectionDialog/Apply",
              "SelectionDialog/Cancel",
              "Line 0/Add",
              "Line 0/Delete",
              "Line 0/Insert"}},
            {LEVEL_EDITOR_SCENE_PATH,
             {"Undo", "Undo", "Undo", "Undo", "ClearAll", "OpenInGenerator", "Load", "TurnLeft", "ShiftUp",
              "Paint", "Paint", "Paint"}},
            {LEVEL_PICKER_SCENE_PATH, {"EditLevel", "EditLevel", "Accept", "Reject"}},
        };
        // A copy, because the step may close this window or open another, while the name is still
        // needed afterwards.
        const std::string tool = Window().scene;
        // The lookup isn't checked, so each tool that a step can lead to needs an entry in the
        // map.
        const std::vector<std::string>& steps = Draw(4) == 0 ? everywhere : inTool.find(tool)->second;
        const std::string& step = steps[Draw(static_cast<int>(steps.size()))];
        // Written before the step is taken, so the diary also names one that fails.
        diary += tool + " " + step + "\n";
        try {
            Do(step, tool);
        } catch (const std::runtime_error&) {
            // A button that isn't there or can't be used at the moment is part of the game.
            // Exceptions of other kinds than std::runtime_error still end the test.
            diary += "    wasn't possible\n";
        }
    }

    void Do(const std::string& step, const std::string& tool)
    {
        if (step.starts_with("Key ")) {
            Key(step.substr(4));
        } else if (step.starts_with("Phase ")) {
            Phase(step.substr(6));
        } else if (step == "Paint") {
            // Short rows have only ten cells, so columns 0 to 9 exist in every row.
            Paint({{Draw(12), Draw(10)}, {Draw(12), Draw(10)}});
        } else if (step.starts_with("Load")) {
            // In the generator, loading is found in the File menu, which has to be opened first.
            if (tool == GENERATOR_SCENE_PATH)
                Click("File");
            Click(tool == GENERATOR_SCENE_PATH ? "FileMenu/" + step : step);
            AnswerFileDialog("other");
        } else if (step == "Close") {
            CloseWindow();
            // Opens the same tool again, so there is always a window for the next step.
            Open(tool);
        } else if (Draw(3) == 0) {
            DoubleClick(step);
        } else {
            Click(step);
        }
    }

    /// Perhaps he has gone back too far already; then a change brings the rest behind him.
    bool FindsAgain(std::string_view tool, const std::string& drawing)
    {
        Open(tool);
        // The first round only goes back. If that fails, the second makes a harmless change and
        // goes back once more.
        for (const bool isAnotherTry : {false, true}) {
            if (isAnotherTry)
                tool == GENERATOR_SCENE_PATH ? Phase("Do Nothing") : PaintAt(11, 1);
            // Ends at the drawing or at the beginning of the history, where "Undo" can't be used
            // any longer.
            while (Bubbles() != drawing && IsUsable("Undo"))
                Click("Undo");
            if (Bubbles() == drawing)
                return true;
        }
        return false;
    }

    std::mt19937 random;
    std::string diary;
};

TEST(CarelessDesigner, LosesNoDrawing)
{
    for (const unsigned seed : {1, 2, 3}) {
        CarelessDesigner designer(seed);
        designer.Open(LEVEL_EDITOR_SCENE_PATH);
        designer.Paint({{0, 0}, {0, 10}});
        designer.Paint({{2, 3}, {5, 6}});
        // The two drawings are made in different tools, and each is looked for in its own after
        // the hundred steps.
        const std::string drawing = designer.Bubbles();
        designer.Click("OpenInGenerator");
        designer.Phase("Mirror Vert.");
        const std::string mirrored = designer.Bubbles();

        for (int step = 0; step < 100; ++step)
            designer.TakeAnyStep();
        EXPECT_TRUE(designer.FindsAgain(LEVEL_EDITOR_SCENE_PATH, drawing)) << seed << "\n" << designer.diary;
        EXPECT_TRUE(designer.FindsAgain(GENERATOR_SCENE_PATH, mirrored)) << seed << "\n" << designer.diary;
    }
}

} // namespace
} // namespace vorpex
