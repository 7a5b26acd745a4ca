#include "reminders/templates/NotificationTemplate.h"

#include <algorithm>
#include <cstdlib>

namespace reminders {
namespace {

using Row = std::vector<std::string>;

enum Column {
    ID,
    ScheduledTime,
    DelayInMinutes,
    BodyKey,
    LinkToApp,
    PictureID,
    Repeating,
    AnalyticsID,
    Group,
    DateCreated,
    Tag,
    TitleKey,
    ColumnCount
};

/// Without rows that have one cell only, such as empty lines.
std::vector<Row> Split(const std::string& csv) {
    std::vector<Row> rows;
    Row row{""};
    const auto endRow = [&] {
        if (row.size() > 1) rows.push_back(row);
        row = {""};
    };
    bool isQuoted = false;
    for (const char letter : csv) {
        if (letter == '"')
            isQuoted = !isQuoted;
        else if (letter == ',')
            row.emplace_back();
        else if (letter == '\n' && !isQuoted)
            endRow();
        else if (letter != '\r')
            row.back() += letter;
    }
    endRow();
    return rows;
}

NotificationTemplate ToTemplate(Row row) {
    row.resize(ColumnCount);
    return {.Name = row[ID],
            .Group = row[Group],
            .Delay = std::atoi(row[DelayInMinutes].c_str()),
            .Repeating = row[Repeating] == "YES",
            .TitleKey = row[TitleKey],
            .BodyKey = row[BodyKey],
            .Picture = row[PictureID],
            .DestinationID = row[LinkToApp]};
}

}  // namespace

std::optional<Templates> ReadTemplates(const std::string& csv) {
    constexpr int kLeastColumns = 6;
    const auto headEnd = std::ranges::find(csv, '\n');
    if (headEnd == csv.end() || std::count(csv.begin(), headEnd, ',') < kLeastColumns - 1) return std::nullopt;
    Templates templates;
    const std::vector<Row> rows = Split(csv);
    for (std::size_t i = 1; i < rows.size(); ++i)
        if (!rows[i][ID].empty()) templates[rows[i][ID]] = ToTemplate(rows[i]);  // of two, the later one counts
    return templates;
}

}  // namespace reminders
