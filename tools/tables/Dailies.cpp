#include "tools/tables/Dailies.h"

#include <chrono>
#include <cstdio>
#include <vector>

#include "tools/tables/GameData.h"
#include "tools/tables/StatNames.h"
#include "tools/tables/TableRow.h"
#include "tools/tables/Texts.h"

namespace tools {
namespace {

using std::chrono::sys_days;

struct DailyGame {
    std::string name, text;
    Place place;
};

sys_days ReadDay(TableRow& row) {
    int year = 0;
    unsigned month = 0, day = 0;
    std::sscanf(row.Day("a day").c_str(), "%d-%u-%u", &year, &month, &day);
    const std::chrono::year_month_day date{std::chrono::year(year), std::chrono::month(month), std::chrono::day(day)};
    if (!date.ok()) row.Where().Fail("there is no such day");
    return date;
}

DailyGame ReadGame(TableRow& row, const Texts& texts) {
    DailyGame game;
    game.name = row.Word("a game");
    game.text = row.Word("what it asks for");
    texts.Expect(game.text, row.Where());
    game.place = row.Where();
    return game;
}

void AddDay(sys_days day, const DailyGame& game, GameData& data) {
    const std::chrono::year_month_day date(day);
    const int year = int(date.year()), month = int(unsigned(date.month())), dayOfMonth = int(unsigned(date.day()));
    char text[40];
    std::snprintf(text, sizeof text, "%04d-%02d-%02d", year, month, dayOfMonth);
    const std::string task = std::string("daily-") + text;
    data.AddTask("DailysTasks", task, {{stats::lastDaily, year * 10000 + month * 100 + dayOfMonth}}, {}, game.place);
    data.AddDaily(text, task, game.name, game.text, game.place);
}

}  // namespace

void AddDailies(const std::filesystem::path& file, const Texts& texts, GameData& data) {
    std::vector<DailyGame> games;
    sys_days from, to;
    for (TableRow& row : ReadTable(file)) {
        if (row.Take("from"))
            from = ReadDay(row);
        else if (row.Take("to"))
            to = ReadDay(row);
        else if (row.Take("day"))
            games.push_back(ReadGame(row, texts));
        else
            row.Where().Fail("expected from, to or day");
        row.ExpectEnd();
    }
    if (games.empty() || from == sys_days() || to < from)
        Place{file}.Fail("expected a first day, a last day and games");
    for (sys_days day = from; day <= to; day += std::chrono::days(1))
        AddDay(day, games[std::size_t((day - from).count()) % games.size()], data);
}

}  // namespace tools
