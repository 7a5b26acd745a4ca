#include "tools/tables/Curriculum.h"

#include <algorithm>
#include <map>

#include "engine/data/Text.h"
#include "tools/tables/TableRow.h"
#include "tools/tables/Texts.h"

namespace tools {
namespace {

namespace fs = std::filesystem;

constexpr const char* kSubjectNames[] = {"Math", "Science", "Coding", "Space", "English"};
constexpr int kLongestChallenge = 3600;

struct Game {
    std::string scene;
    std::size_t mostLevels = 1;
    std::string levelPath;  // "*" stands for the level

    std::string PathOf(const std::string& level) const {
        std::string path = levelPath;
        return path.replace(path.find('*'), 1, level);
    }
};

using Games = std::map<std::string, Game>;

Games ReadGames(const fs::path& file) {
    Games games;
    for (TableRow& row : ReadTable(file)) {
        const std::string name = row.Word("a game");
        Game game;
        game.scene = row.Word("its scene");
        game.mostLevels = std::size_t(row.Number("a number of levels", 1, 5));
        game.levelPath = row.Word("the path of its levels");
        row.ExpectEnd();
        if (std::ranges::count(game.levelPath, '*') != 1) row.Where().Fail("the path needs one * for the level");
        if (!games.emplace(name, game).second) row.Where().Fail("\"" + name + "\" is there twice");
    }
    return games;
}

/// Reads the table of one subject, line by line.
class SubjectReader final {
public:
    SubjectReader(std::string name, const Games& games, const Texts& texts) : games_(games), texts_(texts) {
        subject_.name = std::move(name);
    }

    Subject Read(const fs::path& file) {
        for (TableRow& row : ReadTable(file)) ReadRow(row);
        if (subject_.courses.size() != Curriculum::coursesOfSubject || !IsCourseWhole())
            Place{file}.Fail("a subject has eight whole courses");
        return std::move(subject_);
    }

private:
    void ReadRow(TableRow& row) {
        const std::string& kind = row.Word("a course, lesson or challenge");
        if (kind == "course") return ReadCourse(row);
        if (subject_.courses.empty() || IsCourseWhole()) row.Where().Fail("expected a course");
        if (kind == "lesson") return ReadLesson(row);
        if (kind == "challenge") return ReadChallenge(row);
        row.Where().Fail("\"" + kind + "\" is none of course, lesson and challenge");
    }

    bool IsCourseWhole() const { return !subject_.courses.back().challenge.title.empty(); }

    void ReadCourse(TableRow& row) {
        if (!subject_.courses.empty() && !IsCourseWhole()) row.Where().Fail("the course before has no challenge");
        const std::string number = std::to_string(subject_.courses.size() + 1);
        Course course;
        course.id = subject_.name + "-" + number;
        course.path = "Courses Data/" + subject_.name + "/Course " + number;
        course.title = ReadTitle(row);
        row.ExpectEnd();
        subject_.courses.push_back(std::move(course));
    }

    void ReadLesson(TableRow& row) {
        Course& course = subject_.courses.back();
        if (course.lessons.size() == Curriculum::lessonsOfCourse) row.Where().Fail("a course has four lessons");
        const std::string number = std::to_string(course.lessons.size() + 1);
        Lesson lesson{course.id + "-" + number, ReadTitle(row), course.path + "/Lesson " + number, {}, row.Where()};
        const Game& game = ReadGame(row);
        do {
            const std::string place = std::to_string(lesson.activities.size() + 1);
            lesson.activities.push_back({lesson.id + "-" + place, lesson.path + "/Activity " + place, game.scene,
                                         game.PathOf(row.Word("a level"))});
        } while (!row.AtEnd());
        if (lesson.activities.size() > game.mostLevels) row.Where().Fail("this game plays fewer levels in a lesson");
        course.lessons.push_back(std::move(lesson));
    }

    void ReadChallenge(TableRow& row) {
        Course& course = subject_.courses.back();
        if (course.lessons.size() != Curriculum::lessonsOfCourse) row.Where().Fail("a course has four lessons");
        Challenge challenge;
        challenge.title = ReadTitle(row);
        challenge.path = course.path + "/Challenge";
        const Game& game = ReadGame(row);
        challenge.activity = {course.id + "-Challenge", challenge.path + "/Challenge", game.scene,
                              game.PathOf(row.Word("a level"))};
        challenge.threeStarSeconds = row.Number("the seconds for three stars", 1, kLongestChallenge);
        challenge.twoStarSeconds =
            row.Number("the seconds for two stars", challenge.threeStarSeconds + 1, kLongestChallenge);
        row.ExpectEnd();
        challenge.place = row.Where();
        course.challenge = std::move(challenge);
    }

    std::string ReadTitle(TableRow& row) {
        std::string title = subject_.name + "." + row.Word("a title");
        texts_.Expect(title, row.Where());
        if (!titles_.insert(title).second) row.Where().Fail("\"" + title + "\" is there twice");
        return title;
    }

    const Game& ReadGame(TableRow& row) const {
        const std::string& name = row.Word("a game");
        const auto game = games_.find(name);
        if (game == games_.end()) row.Where().Fail("there is no game \"" + name + "\" in games.table");
        return game->second;
    }

    const Games& games_;
    const Texts& texts_;
    std::set<std::string> titles_;
    Subject subject_;
};

std::vector<Adventure> ReadAdventures(const fs::path& file, const Texts& texts) {
    std::vector<Adventure> adventures;
    for (TableRow& row : ReadTable(file)) {
        Adventure adventure;
        adventure.scene = row.Word("an adventure");
        texts.Expect("Adventure." + adventure.scene, row.Where());
        adventure.id = row.Word("its id");
        adventure.openFrom = row.Day("the day on which it opens");
        adventure.threeStarSeconds = row.Number("the seconds for three stars", 1, kLongestChallenge);
        adventure.twoStarSeconds =
            row.Number("the seconds for two stars", adventure.threeStarSeconds + 1, kLongestChallenge);
        row.ExpectEnd();
        adventure.place = row.Where();
        adventures.push_back(std::move(adventure));
    }
    return adventures;
}

/// In some subjects the quiz is played in a place of its own.
std::string SceneOf(const std::string& game, const std::string& subject) {
    const bool hasOwnPlace = game == "Trivia" && (subject == "Science" || subject == "Space");
    return hasOwnPlace ? "Trivia_" + subject + "_Game_Scene" : game;
}

void BlockWhatHasNoGame(Subject& subject, const std::set<std::string>& scenes) {
    const auto isMissing = [&](const Activity& activity) {
        return !scenes.contains(SceneOf(activity.scene, subject.name));
    };
    for (Course& course : subject.courses) {
        for (Lesson& lesson : course.lessons) lesson.blocked = isMissing(lesson.activities.front());
        course.challenge.blocked = isMissing(course.challenge.activity);
    }
}

}  // namespace

std::string FileNameOf(const std::string& subject) { return engine::LowerCase(subject); }

int Curriculum::SubjectNumber(const std::string& name) const {
    const auto subject = std::ranges::find(subjects, name, &Subject::name);
    return subject == subjects.end() ? 0 : int(subject - subjects.begin()) + 1;
}

const Adventure* Curriculum::FindAdventure(const std::string& scene) const {
    const auto adventure = std::ranges::find(adventures, scene, &Adventure::scene);
    return adventure == adventures.end() ? nullptr : &*adventure;
}

Curriculum ReadCurriculum(const fs::path& folder, const Texts& texts, const std::set<std::string>& scenes) {
    const Games games = ReadGames(folder / "games.table");
    Curriculum curriculum;
    for (const std::string name : kSubjectNames) {
        const fs::path file = folder / (FileNameOf(name) + ".table");
        texts.Expect("Main" + name + "TopCourseName", {file});
        curriculum.subjects.push_back(SubjectReader(name, games, texts).Read(file));
        BlockWhatHasNoGame(curriculum.subjects.back(), scenes);
    }
    curriculum.adventures = ReadAdventures(folder / "adventures.table", texts);
    return curriculum;
}

}  // namespace tools
