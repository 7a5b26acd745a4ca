#include "backend/progress/GameData.h"

#include <sqlite3.h>

#include <algorithm>
#include <memory>
#include <stdexcept>

#include "backend/progress/GlobalTime.h"
#include "backend/progress/StatIDs.h"
#include "engine/data/Json.h"
#include "foundation/helpers/ReplyValues.h"
#include "foundation/log/Logger.h"

namespace backend {
namespace {

using engine::Json;
using foundation::AsText;
using Row = std::vector<std::string>;

/// A database in memory, which must outlive this.
class Database final {
public:
    explicit Database(std::string_view bytes) {
        sqlite3* connection = nullptr;
        sqlite3_open(":memory:", &connection);
        connection_.reset(connection);
        const auto size = sqlite3_int64(bytes.size());
        auto* data = const_cast<unsigned char*>(reinterpret_cast<const unsigned char*>(bytes.data()));
        Check(sqlite3_deserialize(connection, "main", data, size, size, SQLITE_DESERIALIZE_READONLY) == SQLITE_OK);
    }

    std::vector<Row> Select(const std::string& columns, const std::string& table) const {
        sqlite3_stmt* prepared = nullptr;
        const std::string query = "SELECT " + columns + " FROM " + table + " ORDER BY id";
        Check(sqlite3_prepare_v2(connection_.get(), query.c_str(), -1, &prepared, nullptr) == SQLITE_OK);
        const std::unique_ptr<sqlite3_stmt, Close> statement(prepared);
        std::vector<Row> rows;
        while (sqlite3_step(prepared) == SQLITE_ROW) rows.push_back(Cells(prepared));
        Check(sqlite3_errcode(connection_.get()) == SQLITE_DONE);
        return rows;
    }

private:
    struct Close {
        void operator()(sqlite3* connection) const { sqlite3_close(connection); }
        void operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }
    };
    static Row Cells(sqlite3_stmt* statement) {
        Row cells;
        for (int i = 0; i < sqlite3_column_count(statement); ++i) {
            const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, i));
            cells.emplace_back(text ? text : "");
        }
        return cells;
    }
    void Check(bool isGood) const {
        if (!isGood) throw std::runtime_error(sqlite3_errmsg(connection_.get()));
    }

    std::unique_ptr<sqlite3, Close> connection_;
};

/// In a cell, JSON has apostrophes in place of quotation marks.
Json ParseCell(std::string cell) {
    std::ranges::replace(cell, '\'', '"');
    const auto json = engine::ParseJson(cell);
    if (!json) throw std::invalid_argument("\"" + cell + "\" is no JSON");
    return *json;
}

int ParseNumber(const Json& json) {
    const auto number = foundation::AsNumber(json);
    if (!number) throw std::invalid_argument("\"" + AsText(json) + "\" is no number");
    return *number;
}

/// "2026-01-31"
std::chrono::sys_days ParseDate(std::string cell) {
    std::erase(cell, '-');
    const auto date = GlobalTime::IntToDate(ParseNumber(cell));
    if (!date) throw std::invalid_argument("\"" + cell + "\" is no date");
    return *date;
}

std::vector<Condition> ParseConditions(const std::string& cell) {
    std::vector<Condition> conditions;
    for (const Json& each : ParseCell(cell))
        conditions.push_back({AsText(each.at("stat")), ParseNumber(each.at("value"))});
    return conditions;
}

std::vector<std::string> ParseRewards(const std::string& cell) {
    std::vector<std::string> items;
    for (const Json& each : ParseCell(cell)) items.push_back(AsText(each.at("uid")));
    return items;
}

std::vector<Item::Data> ReadItems(const Database& database) {
    using enum Item::Type;
    std::vector<Item::Data> items;
    for (const auto& [table, type] : {std::pair{"XpTable", xp},
                                      {"GemsTable", trophies},
                                      {"AdventuresTable", adventure},
                                      {"TitlesTable", title},
                                      {"StickersTable", sticker},
                                      {"CosmeticsTable", cosmetic},
                                      {"ExtrasTable", extra}}) {
        for (const Row& row : database.Select("uid, value", table)) {
            if (type == xp || type == trophies) ParseNumber(row[1]);
            items.push_back({row[0], type, row[1]});
        }
    }
    return items;
}

std::vector<Task> ReadTasks(const Database& database) {
    std::vector<Task> tasks;
    for (const auto& [table, type] : {std::pair{"LessonsTasks", "lessons"},
                                      {"AdventuresTasks", "adventures"},
                                      {"MicroGamesTasks", "microgames"},
                                      {"TitlesTasks", "titles"},
                                      {"StickersTasks", "stickers"},
                                      {"RewardTasks", "daily_reward"},
                                      {"StreakTasks", "streak"}})
        for (const Row& row : database.Select("uid, conditions, reward", table))
            tasks.push_back({row[0], type, ParseConditions(row[1]), ParseRewards(row[2])});
    return tasks;
}

}  // namespace

GameData GameData::Read(std::string_view bytes) {
    const Database database(bytes);
    GameData data{.Items = ReadItems(database), .Tasks = ReadTasks(database)};
    for (const Row& row : database.Select("uid, conditions", "LessonsRequirements"))
        data.Requirements.push_back({row[0], ParseConditions(row[1])});
    for (const Row& row : database.Select("reward", "DailyRewards")) data.DailyRewards.push_back(row[0]);
    for (const Row& row : database.Select("date, info", "DailysTable")) data.Dailies.push_back({row[0], row[1]});
    for (const Row& row : database.Select("uid, conditions", "DailysTasks")) data.DailyTasks[row[0]] = row[1];
    return data;
}

std::optional<Daily> GameData::FetchDaily(std::chrono::sys_days day) const try {
    if (Dailies.empty()) return std::nullopt;
    const int count = int(Dailies.size()), daysSinceFirst = int((day - ParseDate(Dailies.front().date)).count());
    const DailyRow& row = Dailies[std::size_t((daysSinceFirst % count + count) % count)];

    const Json info = ParseCell(row.info);
    Daily daily;
    for (const auto& [name, value] : info.items()) daily.GameInfo[name] = AsText(value);
    daily.TaskID = daily.GameInfo.At("task_id");
    daily.DescriptionKey = daily.GameInfo.At("text_key");
    daily.GameType = daily.GameInfo.At("game_id");
    std::vector<Condition> conditions = ParseConditions(DailyTasks.at(daily.TaskID));
    for (Condition& condition : conditions)
        if (condition.RequiredStatID == StatIDs::LastCompletedDaily)
            condition.RequiredValue = GlobalTime::DateToInt(day);
    daily.Conditions = std::move(conditions);
    return daily;
} catch (const std::exception& error) {
    foundation::Logger::LogError("backend::GameData",
                                 std::string("GameData.db has no quest for today: ") + error.what());
    return std::nullopt;
}

}  // namespace backend
