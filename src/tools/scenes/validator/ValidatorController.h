// The validator: a developer paints a board, aims a shot at it, and records what must come of it as a test of
// the rules.
#pragma once

#include "engine/bubbles/BulletBubble.h"
#include "engine/solver/BoardLogicValidator.h"
#include "platform/base/Files.h"
#include "tools/scenes/painting/BoardPaintingTool.h"

namespace vorpex
{

class ValidatorShotView;

/// `gameBoard` is a copy of the shown view's board; the test gets it back after each finished edit.
class ValidatorController : public BoardPaintingTool
{
public:
    enum class ValidatorState { Before = 0, Expected = 1, Actual = 2 };

    static inline Ref<ValidatorController> instance;

    BoardLogicValidator logicValidator;

    void SwitchToValidatorState(ValidatorState argState);
    void CycleValidatorState(bool forward);
    /// A negative colour keeps the present one.
    void SwitchToBulletType(BulletBubbleType type, int colorIndex);

    void LoadData() override;
    void SaveData() override;
    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    void DoFirstUpdate() override;
    void OnFrame(float seconds) override;

    void OnStrokeHeld(const BoardPointer& pointer) override;
    void OnBoardEdited() override;

    Json Work() const override;
    bool ShowWork(const Json& work, const Json& settings) override;
    void Save() override { SaveCurrValidator(); }
    void SaveAs() override;
    Json WorkIn(const Path& file, std::string& problem) const override;
    bool WriteWork(const Path& file, std::string& problem) override;

private:
    void ConnectButtons();
    void HandleKeys();

    // The test and its three views.

    BubbleBoard GetBoardForValidatorState(ValidatorState state) const;
    void SaveBoardToValidatorObject();
    void LoadBoardFromValidatorObject();
    /// Shows another test, and selects its name in the list of stored ones if it is there.
    void SetTest(BoardLogicValidator test, std::string_view name);
    void SetName(std::string_view name);
    /// The same as a step for "Undo", for a test without a name.
    void ReplaceTest(const BoardLogicValidator& test);
    void SetExpectedBoard(BubbleBoard board);
    void ClearCurrState();
    void UpdateTestStateVisuals();
    void PaintCell(RowCol pos);

    // The shot.

    void ConnectShotControls();
    void SetupBulletButton(BulletBubbleType bulletType, int colorIndex, const std::string& caption);
    void SetShotAngle(float angle);
    /// A test without a shot gets the present one.
    void TakeShotFromTest();
    void SaveShotToTest();
    void OnShotChanged();
    void ShowShot();

    // Files.

    void ConnectFileControls();
    void UpdateFileDropDownItems();
    void LoadTest(int testIndex);
    /// Under the typed name.
    void SaveCurrValidator();
    void LoadLevelAsBefore(const Path& file);
    void CheckValidity();
    void CheckAllValidity();
    void PlayInGame();

    // Set by the scene.
    Ref<BubblePalette> palette;
    Ref<ValidatorShotView> shotView;
    Ref<SceneObject> bulletBubblesContainer;
    std::shared_ptr<Template> paletteButtonTemplate;
    Ref<Slider> angleSlider, angleFineSlider;
    Ref<TextLabel> angleAdjustValueText;
    Ref<Button> selectBeforeStateButton, selectExpectedStateButton, selectActualStateButton;
    Ref<Button> copyBeforeToAfterButton, copyResultToAfterButton, clearCurrStateButton, clearAllButton;
    Ref<Button> checkValidityButton, checkAllValidityButton, saveButton, loadLevelButton, playInGameButton;
    Ref<DropDown> fileDropDown;
    Ref<InputField> filenameInputField, commentsInputField;
    Ref<Image> topAvailSpaceBackgroundImage, testStateBackgroundImage;
    Ref<TextLabel> testStateText;
    Ref<SceneObject> testStatePassingIcon, testStateFailingIcon;

    ValidatorState currValidatorState = ValidatorState::Before;
    BulletBubbleType currBulletType = BulletBubbleType::Basic;
    int nextBubbleColor = 0;
    float currShotAngle = -90;   // degrees; the sum of both sliders
    int lastTestIndexLoaded = 0; // -1 for a new test
};

} // namespace vorpex
