#include "tools/tables/Earnings.h"

#include "tools/tables/TableRow.h"

namespace tools {

Amount Amount::Read(TableRow& row) {
    Amount amount;
    amount.kind = row.Word("xp or gems");
    if (amount.kind == "gems")
        amount.table = "GemsTable";
    else if (amount.kind != "xp")
        row.Where().Fail("expected xp or gems, not \"" + amount.kind + "\"");
    amount.count = row.Number("an amount", 1, 10000);
    return amount;
}

std::string Amount::AddItemFor(const std::string& task, GameData& data, const Place& place) const {
    const std::string item = task + "-" + kind;
    data.AddItem(table, item, std::to_string(count), place);
    return item;
}

Earnings Earnings::Read(const std::filesystem::path& file) {
    Earnings earnings;
    std::map<std::string, Amount*> amounts = {{"lesson", &earnings.lesson},
                                              {"challenge", &earnings.challenge},
                                              {"star", &earnings.star},
                                              {"adventure", &earnings.adventure}};
    for (TableRow& row : ReadTable(file)) {
        const std::string deed = row.Word("what is done");
        if (deed == "streak") {
            const int days = row.Number("a number of days", 1, 1000);
            earnings.streaks.push_back({days, Amount::Read(row), row.Where()});
        } else if (const auto amount = amounts.extract(deed)) {
            *amount.mapped() = Amount::Read(row);
        } else {
            row.Where().Fail("\"" + deed + "\" is unknown or there twice");
        }
        row.ExpectEnd();
    }
    if (!amounts.empty()) Place{file}.Fail("there is no line for \"" + amounts.begin()->first + "\"");
    if (earnings.streaks.empty()) Place{file}.Fail("there is no line for \"streak\"");
    return earnings;
}

}  // namespace tools
