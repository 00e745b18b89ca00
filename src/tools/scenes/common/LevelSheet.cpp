/*
 * Passes levels to web scripts and fetches them back, singly through numbered buckets or in
 * batches. Every request goes through one helper, which finds the script's address in the
 * settings, and its result arrives in a handler. Uploads report success and failure alike, while
 * downloads call their handler only with levels that passed the strict check.
 */
#include "tools/scenes/common/LevelSheet.h"

#include "core/containers/KESLogger.h"
#include "core/util/KESUtilData.h"
#include "framework/ui/DOVMessageBoxController.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/device/Settings.h"
#include "services/web/KESNetworkingManager.h"
#include "tools/files/DesignFiles.h"
#include "tools/files/JsonFiles.h"

namespace vorpex::BubbleToolsUtil
{
namespace
{

constexpr std::string_view LEVEL_SHEET_APP_URL = "tools.levelSheet.appUrl";
constexpr std::string_view LEVEL_UPLOAD_SHEET_URL = "tools.levelSheet.uploadUrl";
constexpr std::string_view LEVEL_DOWNLOAD_SHEET_URL = "tools.levelSheet.downloadUrl";

// Takes the name of a setting, not an address. The address is read for each request, so a changed
// setting counts from the next call on.
void CallSheet(KESRESTMethod method, std::string_view addressSetting, KESRESTParameters parameters,
               RESTResponseHandler handler)
{
    KESNetworkingManager::ExecuteAsyncRESTRequest(method, Settings::Shared().Text(addressSetting), "",
                                                  std::move(handler), std::move(parameters));
}

RESTResponseHandler ReportTo(UploadHandler onDone)
{
    // An upload counts as done by IsCompleted, where the downloads ask for IsOK.
    return [onDone](const KESRESTResponse& response) {
        onDone(response.IsCompleted() ? "" : response.errorMessage);
    };
}

/// A level comes as its text, or compressed as it was uploaded. Nothing, and an error, for a damaged one.
std::optional<std::string> CheckedLevelText(std::string text)
{
    const std::string source = "The downloaded level";
    std::string problem;
    // Works on the text in place, so what is checked and returned below is the unpacked form.
    // Base64 has no brace: a text with one is taken as plain JSON, one without as compressed.
    const auto unpack = [&text] {
        if (text.find('{') == text.npos)
            text = KESUtil::DecompressStringFromBase64String(text);
    };
    if (ReadStrictly(source, problem, unpack) && DesignFiles::ReadLevelText(text, source, problem))
        return text;
    KESLogger::LogErrorFormat("{0}", problem);
    return std::nullopt;
}

std::optional<std::vector<std::string>> CheckedLevelTexts(const KESRESTResponse& response)
{
    const std::optional<Json> list = response.IsOK() ? Json::TryParse(response.content) : std::nullopt;
    if (!list || !list->AsArray()) {
        KESLogger::LogErrorFormat("The level sheet sent no list of levels. {0}", response.errorMessage);
        return std::nullopt;
    }
    std::vector<std::string> levels;
    for (const Json& entry : *list->AsArray()) {
        // An entry may be a string, which holds plain or compressed text, or a nested JSON value,
        // which is written back to text first.
        const auto text = CheckedLevelText(entry.AsText() ? *entry.AsText() : entry.Write());
        // The handler gets texts without numbers and couldn't tell which level was skipped, so one
        // damaged level ends the whole batch.
        if (!text)
            return std::nullopt;
        levels.push_back(*text);
    }
    return levels;
}

} // namespace

void UploadLevelToBucket(const BubbleBoard& board, int bucketIndex, UploadHandler onDone)
{
    if (bucketIndex < 0)
        return;
    // The level travels as a parameter of a GET request, compressed to Base64. CheckedLevelText
    // undoes this on the way back.
    CallSheet(KESRESTMethod::GET, LEVEL_SHEET_APP_URL,
              {{"method", "upload_level"},
               {"bucket", std::to_string(bucketIndex)},
               {"levelData", KESUtil::CompressStringToBase64String(SaveDataToJson(board))}},
              ReportTo(std::move(onDone)));
}

void CheckForUploadedLevelInBucket(int bucketIndex, bool ignoreReadyFlag,
                                   Listener<const std::string&> onLevelDownloaded)
{
    if (bucketIndex < 0)
        return;
    const auto deliver = [onLevelDownloaded](const KESRESTResponse& response) {
        // An answer without a level ends here in silence. "No level data" has no brace, so
        // CheckedLevelText would take it for a compressed level and log an error.
        if (!response.IsOK() || response.content.empty() || response.content.starts_with("No level data"))
            return;
        if (const auto text = CheckedLevelText(response.content))
            onLevelDownloaded(*text);
    };
    const char* method = ignoreReadyFlag ? "get_uploaded_level_ignore_flag" : "get_uploaded_level";
    CallSheet(KESRESTMethod::GET, LEVEL_SHEET_APP_URL,
              {{"method", method}, {"bucket", std::to_string(bucketIndex)}}, deliver);
}

void SendLevelBatchUpload(const JsonArray& levelDictionaries, bool isTutorialBatch, UploadHandler onDone)
{
    // One letter follows the JSON list, T or N, so the receiver must take off the last character
    // before it parses the rest.
    const std::string body = Json(levelDictionaries).Write() + (isTutorialBatch ? "T" : "N");
    CallSheet(KESRESTMethod::POST, LEVEL_UPLOAD_SHEET_URL, {KESRESTParameter::Body("application/json", body)},
              ReportTo(std::move(onDone)));
}

void DownloadLevelBatch(int startLevelNumber, int endLevelNumber,
                        Listener<const std::vector<std::string>&> onDownloadedAction)
{
    // Equal numbers are a valid range: 7 to 7 is sent, while 7 to 6 is only logged and the handler
    // isn't called.
    if (startLevelNumber < 0 || endLevelNumber < startLevelNumber) {
        KESLogger::LogErrorFormat("Invalid range for start & end level numbers ({0}, {1})", startLevelNumber,
                                  endLevelNumber);
        return;
    }
    const auto deliver = [onDownloadedAction](const KESRESTResponse& response) {
        if (const auto levels = CheckedLevelTexts(response))
            onDownloadedAction(*levels);
    };
    CallSheet(KESRESTMethod::GET, LEVEL_DOWNLOAD_SHEET_URL,
              {{"startRow", std::to_string(startLevelNumber)}, {"endRow", std::to_string(endLevelNumber)}},
              deliver);
}

void ShowLevelDownloadedConfirmationBox()
{
    const Ref<BubbleUIManager> ui = BubbleUIManager::gameInstance();
    DOVMessageBoxController* box = ui->CreateMessageBox();
    if (!box)
        return;
    box->SetTitle("Level Downloaded")
        .SetMainText("Level has arrived!")
        .SetImage("img_messagebox_thumbs_up")
        .SetButton1("Play", {}, MessageBoxButtonColor::Blue);
    box->SetButton2Active(false);
    ui->ShowView(*box);
}

} // namespace vorpex::BubbleToolsUtil
