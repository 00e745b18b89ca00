// The level sheet: a spreadsheet behind web scripts, through which designers pass levels to test devices and
// to each other. The scripts' addresses are the settings under "tools.levelSheet".
#pragma once

#include "engine/Forward.h"
#include "platform/base/Json.h"
#include "platform/base/Listener.h"

namespace vorpex::BubbleToolsUtil
{

/// Gets the reason of a failure, or an empty text.
using UploadHandler = Listener<const std::string&>;

// Buckets are numbered from 0; for a negative one nothing is sent, and no handler called.
void UploadLevelToBucket(const BubbleBoard& board, int bucketIndex, UploadHandler onDone = {});
/// Calls back with the level's text if the bucket holds one. A damaged level is logged instead.
void CheckForUploadedLevelInBucket(int bucketIndex, bool ignoreReadyFlag,
                                   Listener<const std::string&> onLevelDownloaded);

void SendLevelBatchUpload(const JsonArray& levelDictionaries, bool isTutorialBatch,
                          UploadHandler onDone = {});
/// Calls back with the levels' texts, which arrive as a JSON list. A failure, or one damaged level, is logged
/// instead.
void DownloadLevelBatch(int startLevelNumber, int endLevelNumber,
                        Listener<const std::vector<std::string>&> onDownloadedAction);

/// In the game, not in a tool: it needs the UI manager.
void ShowLevelDownloadedConfirmationBox();

} // namespace vorpex::BubbleToolsUtil
