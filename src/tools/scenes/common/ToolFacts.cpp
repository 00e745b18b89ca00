/*
 * Works out the project's folders, a thumbnail of the screen and an id for the user. The path
 * functions build on each other: the project's root is the folder around the assets folder, and
 * the others add or strip these prefixes. None of them keeps state.
 */
#include "tools/scenes/common/ToolFacts.h"

#include "core/device/KESUserDeviceInfo.h"
#include "core/scene/KESUtilScene.h"
#include "platform/base/Numbers.h"
#include "platform/device/Crypto.h"
#include "platform/draw/RenderDevice.h"
#include "tools/files/DesignFolders.h"

#include <algorithm>

namespace vorpex::BubbleToolsUtil
{

Path GetAssetsFolderPath()
{
    const Path root = std::filesystem::absolute(DesignFolders::Root()).lexically_normal();
    // A root with a separator at its end has an empty file name. parent_path() drops that
    // separator, so the functions below can rely on the last part being the folder's name.
    return root.has_filename() ? root : root.parent_path();
}

std::string GetProjectRoot()
{
    return GetAssetsFolderPath().remove_filename().string();
}

std::string GetPathRelativeToProjectRoot(const Path& path)
{
    const std::string root = GetProjectRoot();
    // With the root /work/, the path /work/Assets/a.json becomes Assets/a.json. The root's closing
    // separator keeps /workshop/a.json from matching.
    return path.string().starts_with(root) ? path.string().substr(root.size()) : path.string();
}

Path GetPathIncludingProjectRoot(const Path& assetPath)
{
    const Path assets = GetAssetsFolderPath();
    // The slash matters: if the folder is Assets, then AssetsOld/a.json doesn't name it and is
    // placed inside it.
    const bool namesAssets = assetPath.string().starts_with(assets.filename().string() + "/");
    return (namesAssets ? assets.parent_path() : assets) / assetPath;
}

std::string GetThumbnailDataOfGameView(float aspectRatioOfGameView, int thumbnailHeight)
{
    const PixelImage screen = RenderDevice::CaptureFrame();
    // A screen of 1920 by 1080 and a ratio of 1.5 give a width of 720, cut out from 600 on.
    const int width = std::clamp(RoundToInt(screen.height / aspectRatioOfGameView), 1, screen.width);
    const int left = RoundToInt((screen.width - width) * 0.5);
    const auto middle = Texture::Create(screen.Cut(left, 0, width, screen.height));
    const int thumbnailWidth = ToInt(thumbnailHeight / aspectRatioOfGameView + 0.5f);
    const auto thumbnail = KESUtil::CreateScaledTexture(*middle, thumbnailWidth, thumbnailHeight);
    return ToBase64(EncodeJpeg(thumbnail->ReadPixels(), 90));
}

std::string GetUserId()
{
    JsonObject identifiers;
    KESUserDeviceInfo::AddDeviceIdentifiersToDictionary(identifiers);
    if (identifiers["IDFA"].TextOr("").starts_with("00000000")) // tracking is refused
        identifiers.erase("IDFA");
    // The order is that of preference. An id erased above reads as empty and is passed over.
    for (const char* kind : {"IDFA", "GAID", "GID", "IDFV"})
        if (std::string id = identifiers[kind].TextOr(""); !id.empty())
            return id;
    return {};
}

} // namespace vorpex::BubbleToolsUtil
