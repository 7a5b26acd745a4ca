#include "tools/tables/Explanations.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <sstream>
#include <vector>

#include "tools/tables/Curriculum.h"
#include "tools/tables/Texts.h"

namespace tools {
namespace {

namespace fs = std::filesystem;
using Json = nlohmann::ordered_json;

// Pixels on a screen of 1080.
constexpr int kAlone = 320, kAmongOthers = 210;

/// Writes the pages of one course's lessons, and collects their pictures.
class CourseExplainer final {
public:
    CourseExplainer(std::string atlas, const fs::path& drawings, const Texts& texts)
        : atlas_(std::move(atlas)), drawings_(drawings), texts_(texts) {}

    Json Explain(const std::string& lesson) {
        Json pages = Json::array();
        for (int page = 1; texts_.Has(lesson + ".Page" + std::to_string(page)); ++page)
            pages.push_back(MakePage(lesson + ".Page" + std::to_string(page)));
        for (const char* kind : {"Pictures", "Survey", "Question", "Matching"})
            if (const std::string key = lesson + "." + kind; texts_.Has(key)) pages.push_back(MakeQuestion(key, kind));
        pages.push_back(MakePage(lesson + ".Play"));
        return pages;
    }

    std::string PictureList() const {
        std::string list = "# Made of the tables in texts/explanations.\n";
        for (const auto& [name, width] : widths_) {
            const fs::path drawing = drawings_ / (name + ".svg");
            list += name + " " + (exists(drawing) ? drawing.string() : "@" + name) + " " + std::to_string(width) + "\n";
        }
        return list;
    }

private:
    Json MakePage(const std::string& key) {
        Json page = {{"body", key}};
        for (const Json& group : ReadPictures(key))
            for (const Json& picture : group) page["image"].push_back(picture);
        return page;
    }

    Json MakeQuestion(const std::string& key, const std::string& kind) {
        if (kind == "Pictures" || kind == "Survey") return {{"body", key}, {"microGame", AskForPictures(key, kind)}};
        Json page = MakePage(key);
        if (kind == "Question")
            page["microGame"] = {{"kind", kind}, {"right", key + ".Right"}, {"wrong", ReadWrong(key)}};
        else
            page["microGame"] = {{"kind", kind}, {"pairs", ReadPairs(key)}};
        return page;
    }

    Json AskForPictures(const std::string& key, const std::string& kind) {
        std::vector<Json> answers = ReadPictures(key);
        if (answers.size() < 2) texts_.Where(key).Fail("\"" + key + "\" needs two pictures");
        if (kind == "Survey") return {{"kind", kind}, {"options", answers}};
        const Json right = answers.front();
        answers.erase(answers.begin());
        return {{"kind", kind}, {"right", right}, {"wrong", answers}};
    }

    Json ReadWrong(const std::string& key) const {
        texts_.Expect(key + ".Right", texts_.Where(key));
        Json wrong = Json::array();
        for (int i = 1; texts_.Has(key + ".Wrong" + std::to_string(i)); ++i)
            wrong.push_back(key + ".Wrong" + std::to_string(i));
        return wrong;
    }

    Json ReadPairs(const std::string& key) const {
        Json pairs = Json::array();
        for (int i = 1; texts_.Has(key + ".Left" + std::to_string(i)); ++i) {
            const std::string right = key + ".Right" + std::to_string(i);
            texts_.Expect(right, texts_.Where(key));
            pairs.push_back({key + ".Left" + std::to_string(i), right});
        }
        return pairs;
    }

    /// "duck*3 not duck cat" are three answers, of three, one and one pictures.
    std::vector<Json> ReadPictures(const std::string& key) {
        std::istringstream words(texts_.Pictures(key));
        std::vector<Json> groups;
        for (std::string word; words >> word;) {
            if (word == "not") continue;
            const std::size_t star = word.find('*');
            const int count = star == word.npos ? 1 : std::atoi(word.c_str() + star + 1);
            if (count < 1 || count > 10) texts_.Where(key).Fail("\"" + word + "\" is no number of pictures");
            groups.push_back(Json(std::size_t(count), NamePicture(word.substr(0, star))));
        }
        const bool isAlone = groups.size() == 1 && groups[0].size() == 1;
        for (const Json& group : groups) {
            const std::string name = group[0];
            if (!name.starts_with(atlas_)) continue;
            int& width = widths_[name.substr(atlas_.size() + 1)];
            width = std::max(width, isAlone ? kAlone : kAmongOthers);
        }
        return groups;
    }
    /// One with a stroke belongs to another atlas.
    std::string NamePicture(const std::string& name) const {
        return name.find('/') == name.npos ? atlas_ + "/" + name : name;
    }

    const std::string atlas_;
    const fs::path drawings_;
    const Texts& texts_;
    std::map<std::string, int> widths_;  // by picture
};

}  // namespace

Explanations::Explanations(const fs::path& content, const Curriculum& curriculum, const Texts& texts) {
    for (const Subject& subject : curriculum.subjects)
        for (int number = 1; const Course& course : subject.courses) {
            const std::string atlas = "explain-" + FileNameOf(subject.name) + "-" + std::to_string(number++);
            CourseExplainer explainer(atlas, content / "explanations", texts);
            std::vector<std::string> titles{course.challenge.title};
            for (const Lesson& lesson : course.lessons) titles.push_back(lesson.title);
            for (const std::string& title : titles)
                if (texts.Has(title + ".Play")) pages_[title] = explainer.Explain(title);
            pictureLists_[atlas] = explainer.PictureList();
        }
}

Explanations::~Explanations() = default;

const Json* Explanations::Find(const std::string& lesson) const {
    const auto found = pages_.find(lesson);
    return found == pages_.end() ? nullptr : &found->second;
}

}  // namespace tools
