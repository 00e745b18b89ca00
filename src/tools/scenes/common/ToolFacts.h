// What the tools can tell about their surroundings: the project's folders, the device, the screen.
#pragma once

#include "platform/base/Files.h"

namespace vorpex::BubbleToolsUtil
{

/// The root of `DesignFolders`.
Path GetAssetsFolderPath();
/// The folder around that, with a separator at its end.
std::string GetProjectRoot();
/// A path outside the project stays as it is.
std::string GetPathRelativeToProjectRoot(const Path& path);
/// For a path that begins with the assets folder's name, or one inside that folder.
Path GetPathIncludingProjectRoot(const Path& assetPath);

/// The middle of the frame last drawn, as a JPEG in Base64. The ratio is height by width.
std::string GetThumbnailDataOfGameView(float aspectRatioOfGameView, int thumbnailHeight);

/// The advertising id, else the device's; empty when neither is known.
std::string GetUserId();

} // namespace vorpex::BubbleToolsUtil
