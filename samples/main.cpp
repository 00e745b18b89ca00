#include "platform/base/AssetFiles.h"
#include "platform/program/Program.h"

using namespace vorpex;

int main(int argumentCount, char** arguments)
{
    std::vector<Path> folders = AssetFolders();
    folders.push_back(ProgramFolder() / "sample-assets");
    SetAssetFolders(folders);
    const Program sample{.title = "Sample", .firstScene = "Sample", .dataFolderName = "vorpex-sample"};
    return sample.Run(argumentCount, arguments);
}
