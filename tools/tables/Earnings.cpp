#include "tools/tables/Earnings.h"

#include <map>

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
    std::map<std::string, Amount*> amounts = {{"question", &earnings.question},   {"lesson", &earnings.lesson},
                                              {"challenge", &earnings.challenge}, {"star", &earnings.star},
                                              {"adventure", &earnings.adventure}, {"streak", &earnings.streak}};
    for (TableRow& row : ReadTable(file)) {
        const std::string deed = row.Word("what is done");
        const auto amount = amounts.extract(deed);
        if (!amount) row.Where().Fail("\"" + deed + "\" is unknown or there twice");
        *amount.mapped() = Amount::Read(row);
        row.ExpectEnd();
    }
    if (!amounts.empty()) Place{file}.Fail("there is no line for \"" + amounts.begin()->first + "\"");
    return earnings;
}

}  // namespace tools
