// What the player hears when the disk takes no saves.
#include "StartingGame.h"
#include "core/save/KESSaveLoadChain.h"
#include "support/ExpectedErrors.h"

namespace vorpex
{
namespace
{

struct UnsavedProgress : StartingGame {
    /// Of the message box on top; empty when there is none.
    std::string Message()
    {
        // Two seconds for a message to come up, or for one that no longer holds to go.
        Frames(60);
        const bool isMessage = ui().IsViewDisplayed() && FindShown(TopView(), "Message");
        return isMessage ? ShownText(TopView(), "Message") : "";
    }
    // The frames stepped in Message() wait for the background saver, so the save has succeeded or
    // failed before the result is read.
    std::string MessageAfterASave()
    {
        KESAppManager::instance->SaveApplicationStateInBackground(SaveTime::Now);
        return Message();
    }
};

TEST_F(UnsavedProgress, IsToldOnceUntilASaveWorks)
{
    Start();
    EXPECT_EQ(MessageAfterASave(), "");
    AllowAnyErrors();
    // All of them are blocked together, so that no save gets through by another file.
    const char* const files[] = {KESFileSaveLoad::FILENAME_A, KESFileSaveLoad::FILENAME_B,
                                 "preferences.json"};
    const auto block = [&](bool isBlocked) {
        for (const char* file : files) {
            // Clears the place in both directions: the file before a folder takes its name, and
            // the folder before saves may work again.
            std::filesystem::remove_all(saves / file);
            if (isBlocked)
                std::filesystem::create_directories(saves / file / "in the way"); // stops root, too
        }
    };
    block(true);
    ui().ShowSettingsMenu();
    EXPECT_EQ(MessageAfterASave(), "") << "It must wait until nothing else stands.";
    ui().OnAndroidBackButtonPressed();
    EXPECT_THAT(Message(), testing::StartsWith("Your progress can't be saved right now"));
    RunningGame::KeepPicture("progress not saved");
    // The player has now read it. The next save fails as well, but must not bring the message
    // back.
    Answer("Button1");
    EXPECT_EQ(MessageAfterASave(), "");
    block(false);
    // This save works, which makes the next failure worth a new message.
    EXPECT_EQ(MessageAfterASave(), "");
    block(true);
    EXPECT_NE(MessageAfterASave(), "") << "The player may have made room, and run out of it again.";
    block(false);
    // Nobody has answered the last message; the working save alone takes it away.
    EXPECT_EQ(MessageAfterASave(), "") << "It is no longer true.";
}

} // namespace
} // namespace vorpex
