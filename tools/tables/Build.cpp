#include "tools/tables/Build.h"

#include "tools/tables/Curriculum.h"
#include "tools/tables/CurriculumJson.h"
#include "tools/tables/Rewards.h"
#include "tools/tables/Texts.h"

namespace tools {

std::map<std::string, std::string> BuildTables(const std::filesystem::path& content) {
    const Texts texts(content / "texts");
    const Curriculum curriculum = ReadCurriculum(content / "curriculum", texts);
    std::map<std::string, std::string> files;
    files["GameData.db"] = BuildGameData(content / "rewards", curriculum, texts).Database();
    files["curriculum/assets.json"] = CurriculumAssets(curriculum);
    for (const std::string& language : texts.Languages()) {
        files["curriculum/" + language + ".json"] = CurriculumTree(curriculum, language);
        files["texts/" + language + ".csv"] = texts.Csv(language);
    }
    return files;
}

}  // namespace tools
