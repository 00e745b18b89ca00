#include "support/ViewStage.h"
#include "support/WatchableScene.h"

namespace vorpex
{
namespace
{

TEST(MessageBoxScene, AsksAndTells)
{
    ViewStage<WatchableScene> scene("message boxes");
    scene.AddDimmer();
    AssetLibrary::Shared().Load<Template>("proof/Board")->Instantiate();
    std::string pressed;

    DOVMessageBoxController& box = scene.ui.CreateMessageBox();
    box.SetTitle("Colour symbols")
        .SetMainText("Each colour can show a small picture of its own. Shall we switch the pictures on?")
        .SetImage("try_symbols")
        .SetButton1(
            "Yes, please", [&pressed] { pressed += "yes "; }, MessageBoxButtonColor::Green)
        .SetButton2(
            "No, thanks", [&pressed] { pressed += "no "; }, MessageBoxButtonColor::Blue);
    scene.Do("A box asks", [&] { scene.ui.ShowView(box); });
}

} // namespace
} // namespace vorpex
