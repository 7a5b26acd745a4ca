#include "backend/progress/GlobalTime.h"

#include "engine/core/Clock.h"
#include "foundation/settings/GlobalSettings.h"

namespace backend {

using namespace std::chrono;

namespace {

int Pack(int a, int b, int c) { return a * 10000 + b * 100 + c; }

}  // namespace

sys_seconds GlobalTime::Now() {
    const auto now = floor<seconds>(engine::WallClock::Now());
    const auto& settings = foundation::GlobalSettings::Current();
    const auto today = settings.dailyDevMode ? IntToDate(settings.dailyDateToCheck) : std::nullopt;
    return today ? *today + (now - floor<days>(now)) : now;
}

int GlobalTime::DateToInt(sys_days date) {
    const year_month_day parts(date);
    return Pack(int(parts.year()), int(unsigned(parts.month())), int(unsigned(parts.day())));
}

int GlobalTime::TimeToInt(seconds sinceMidnight) {
    const hh_mm_ss parts(sinceMidnight);
    return Pack(int(parts.hours().count()), int(parts.minutes().count()), int(parts.seconds().count()));
}

std::optional<sys_days> GlobalTime::IntToDate(int date) {
    const year_month_day parts{year(date / 10000), month(unsigned(date / 100 % 100)), day(unsigned(date % 100))};
    return date > 0 && parts.ok() ? std::optional(sys_days(parts)) : std::nullopt;
}

std::optional<sys_seconds> GlobalTime::IntToDateTime(int date, int time) {
    const auto midnight = IntToDate(date);
    if (!midnight) return std::nullopt;
    return *midnight + hours(time / 10000) + minutes(time / 100 % 100) + seconds(time % 100);
}

}  // namespace backend
