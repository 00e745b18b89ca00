// Templates of objects, as designers write them.
#include "Entrance.h"

#include "platform/base/Json.h"
#include "support/Folders.h"
#include "support/Stage.h"

namespace vorpex
{
namespace
{

/// Those that need no manager.
std::vector<std::string> MakeSeeds()
{
    std::vector<std::string> seeds;
    for (const auto& file :
         std::filesystem::recursive_directory_iterator(SourceFolder() / "assets/templates/ui"))
        if (file.is_regular_file())
            seeds.push_back(Json::Parse(ReadFileOrThrow(file.path()), Json::Comments::Allowed).Write());
    return seeds;
}

void Take(const std::string& text)
{
    Stage stage;
    World::Guarded("The template", [&] {
        stage.Make(text);
        stage.Frames(2);
    });
}

} // namespace

const Entrance templates{&MakeSeeds, &Take};

} // namespace vorpex
