#include "tools/tables/Explanations.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <vector>

#include "tools/tables/CoursePictures.h"
#include "tools/tables/Curriculum.h"
#include "tools/tables/Quizzes.h"
#include "tools/tables/Texts.h"

namespace tools {
namespace {

namespace fs = std::filesystem;
using Json = nlohmann::ordered_json;

/// Writes the pages of one course's lessons, and collects their pictures.
class CourseExplainer final {
public:
    CourseExplainer(const Texts& texts, CoursePictures& pictures) : texts_(texts), pictures_(pictures) {}

    Json Explain(const std::string& lesson) {
        Json pages = Json::array();
        for (int page = 1; texts_.Has(lesson + ".Page" + std::to_string(page)); ++page)
            pages.push_back(MakePage(lesson + ".Page" + std::to_string(page)));
        for (const char* kind : {"Pictures", "Survey", "Question", "Matching"})
            if (const std::string key = lesson + "." + kind; texts_.Has(key)) pages.push_back(MakeQuestion(key, kind));
        pages.push_back(MakePage(lesson + ".Play"));
        return pages;
    }

private:
    Json MakePage(const std::string& key) {
        Json page = {{"body", key}};
        if (const std::string mood = FindBuddy(key); !mood.empty()) {
            page["buddy"] = mood;
            return page;
        }
        for (const Json& group : ReadPictures(key))
            for (const Json& picture : group) page["image"].push_back(picture);
        return page;
    }

    /// "says-Happy" in place of pictures: then the child's own study buddy says the text, in that mood.
    std::string FindBuddy(const std::string& key) const {
        static constexpr std::string_view kSays = "says-";
        static constexpr std::string_view kMoods[]{"Generic", "Happy", "Mellow", "Bizarre", "Unsatisfied"};
        const auto pictures = texts_.Pictures(key, CoursePictures::kMost);
        if (pictures.empty() || !pictures[0].picture.starts_with(kSays)) return "";
        const std::string mood = pictures[0].picture.substr(kSays.size());
        if (!std::ranges::count(kMoods, mood)) texts_.Where(key).Fail("no study buddy looks \"" + mood + "\"");
        return mood;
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

    std::vector<Json> ReadPictures(const std::string& key) { return pictures_.Read(key, {320, 210}); }

    const Texts& texts_;
    CoursePictures& pictures_;
};

}  // namespace

Explanations::Explanations(const fs::path& content, const Curriculum& curriculum, const Texts& texts) {
    for (const Subject& subject : curriculum.subjects)
        for (int number = 1; const Course& course : subject.courses) {
            const std::string atlas = "explain-" + FileNameOf(subject.name) + "-" + std::to_string(number++);
            CoursePictures pictures(atlas, content / "explanations", texts);
            CourseExplainer explainer(texts, pictures);
            for (const Lesson& lesson : course.lessons)
                if (texts.Has(lesson.title + ".Play")) pages_[lesson.title] = explainer.Explain(lesson.title);
            AddQuizzes(course, texts, pictures);
            pictureLists_[atlas] = pictures.List();
        }
    constexpr std::string_view kLast = ".Play";
    for (const Subject& subject : curriculum.subjects)
        for (const std::string& key : texts.Keys(subject.name + ".")) {
            if (!key.ends_with(kLast)) continue;
            const std::string title = key.substr(0, key.size() - kLast.size());
            if (!pages_.contains(title))
                texts.Where(key).Fail("nobody would see it: no lesson has the title \"" + title + "\"");
        }
}

void Explanations::AddQuizzes(const Course& course, const Texts& texts, CoursePictures& pictures) {
    const auto add = [&](const std::string& level, const Place& place) {
        const std::string name = level.substr(level.rfind('/') + 1);
        if (level.starts_with("Games_Data/Maze/")) quizzes_[level] = MakeMazeLevel(name, place, texts, pictures);
        if (level.starts_with("Games_Data/Trivia/")) quizzes_[level] = MakeTriviaLevel(name, place, texts, pictures);
    };
    for (const Lesson& lesson : course.lessons)
        for (const Activity& activity : lesson.activities) add(activity.level, lesson.place);
    add(course.challenge.activity.level, course.challenge.place);
}

Explanations::~Explanations() = default;

const Json* Explanations::Find(const std::string& lesson) const {
    const auto found = pages_.find(lesson);
    return found == pages_.end() ? nullptr : &found->second;
}

}  // namespace tools
