/*
 * Checks the exchange of levels with a web service, which is played by a local peer. The fixture
 * points the three addresses in the settings to paths of that peer; a test sets the reply, starts
 * a transfer and waits for the listener's text or for an error in the log. All listeners write to
 * one shared answer, which has to be taken out before the next transfer.
 */
#include "tools/scenes/common/LevelSheet.h"

#include "core/util/KESUtilData.h"
#include "engine/level/BoardPicture.h"
#include "platform/base/Log.h"
#include "services/web/KESNetworkingManager.h"
#include "support/BecomesTrue.h"
#include "support/ExpectedErrors.h"
#include "support/Restored.h"
#include "support/WebPeer.h"

#include <gmock/gmock.h>

namespace vorpex::BubbleToolsUtil
{
namespace
{

struct LevelSheet : testing::Test, ChangeableDevice {
    LevelSheet()
    {
        // Runs after all members are constructed, so the peer already has its address.
        for (const std::string script : {"app", "upload", "download"}) {
            Settings::Shared().Set("tools.levelSheet." + script + "Url", peer.Url("/" + script));
            peer.Answer("/" + script, WebPeer::Reply{});
        }
    }

    WebPeer peer;
    // The order of these members matters: the text is made from the board and the compressed form
    // from the text.
    const BubbleBoard board = BoardFrom("R B\n G");
    const std::string level = SaveDataToJson(board);
    const std::string compressed = KESUtil::CompressStringToBase64String(level);
    std::optional<std::string> answer;
    const Listener<const std::string&> keepAnswer = [this](const std::string& text) { answer = text; };

    std::string AwaitAnswer()
    {
        WebPeer::WaitUntil([this] { return answer.has_value(); });
        // Takes the answer out and leaves none, so the next wait can't end with an old one.
        return *std::exchange(answer, std::nullopt);
    }
    void AwaitError(std::string_view text)
    {
        const LogCapture log;
        WebPeer::WaitUntil([&] { return log.Contains(text); });
    }
};

TEST_F(LevelSheet, UploadsCarryTheLevelsAndTellHowTheyWent)
{
    // A negative bucket sends nothing: the count below finds only the request for bucket 7.
    UploadLevelToBucket(board, -1, keepAnswer);
    UploadLevelToBucket(board, 7, keepAnswer);
    // An empty text tells of success; the failed upload below gives one that isn't empty.
    EXPECT_EQ(AwaitAnswer(), "");
    ASSERT_EQ(peer.Requests().size(), 1u);
    // Base64 may contain +, / and =, which have to be escaped within a query.
    EXPECT_EQ(peer.Requests()[0].query,
              "method=upload_level&bucket=7&levelData=" + KESNetworkingManager::UrlEncode(compressed));

    peer.Answer("/upload", WebPeer::Reply{.status = 500});
    SendLevelBatchUpload({JsonObject{{"level", 1}}}, true, keepAnswer);
    EXPECT_NE(AwaitAnswer(), "");
    const WebPeer::Request batch = peer.RequestsFor("/upload").at(0);
    EXPECT_EQ(batch.method, "POST");
    EXPECT_EQ(batch.headers["content-type"], Json("application/json"));
    EXPECT_EQ(batch.body, R"([{"level":1}]T)");
}

TEST_F(LevelSheet, ABucketDeliversOnlyUndamagedLevels)
{
    // Sets the reply, asks for bucket 3 and returns the query sent. It waits until the number of
    // requests has grown, or back() could be that of an earlier call.
    const auto check = [this](const std::string& content, bool ignoreReadyFlag) {
        const std::size_t before = peer.Requests().size();
        peer.Answer("/app", WebPeer::Reply{.body = content});
        CheckForUploadedLevelInBucket(3, ignoreReadyFlag, keepAnswer);
        EXPECT_TRUE(BecomesTrue([&] { return peer.Requests().size() > before; }));
        return peer.Requests().back().query;
    };
    check("No level data in bucket 3", false);
    EXPECT_EQ(check(level, false), "method=get_uploaded_level&bucket=3");
    EXPECT_EQ(AwaitAnswer(), level);
    // A level may come as plain or as compressed text; the listener gets the plain text in both
    // cases.
    EXPECT_EQ(check(compressed, true), "method=get_uploaded_level_ignore_flag&bucket=3");
    EXPECT_EQ(AwaitAnswer(), level);

    // JSON that is cut off and a web page in place of a level are both logged, and the listener
    // isn't called.
    for (const std::string& damaged : {level.substr(0, 40), std::string("<html>Sign in</html>")}) {
        check(damaged, false);
        AwaitError("The downloaded level");
        EXPECT_FALSE(answer);
    }
}

TEST_F(LevelSheet, ABatchArrivesWholeOrNotAtAll)
{
    const auto keepLevels = [this](const std::vector<std::string>& levels) {
        // Writes the list as one JSON text, so that AwaitAnswer can be used for batches too.
        answer = Json(JsonArray(levels.begin(), levels.end())).Write();
    };
    ExpectError("Invalid range for start & end level numbers (5, 3)");
    // A range that ends before it begins is refused without a request, as the count of one further
    // down confirms.
    DownloadLevelBatch(5, 3, keepLevels);

    peer.Answer("/download", WebPeer::Reply{.body = Json(JsonArray{level, compressed}).Write()});
    DownloadLevelBatch(3, 4, keepLevels);
    EXPECT_EQ(AwaitAnswer(), Json(JsonArray{level, level}).Write());
    ASSERT_EQ(peer.Requests().size(), 1u);
    EXPECT_EQ(peer.Requests()[0].query, "startRow=3&endRow=4");

    // The first level is fine, but the damaged second one holds back the whole batch.
    peer.Answer("/download", WebPeer::Reply{.body = Json(JsonArray{level, "{"}).Write()});
    DownloadLevelBatch(3, 4, keepLevels);
    AwaitError("The downloaded level");
    EXPECT_FALSE(answer);
}

} // namespace
} // namespace vorpex::BubbleToolsUtil
