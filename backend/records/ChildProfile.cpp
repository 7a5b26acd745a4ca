#include "backend/records/ChildProfile.h"

#include <algorithm>

#include "engine/data/Json.h"

namespace backend {
namespace {

using engine::Json;

constexpr int kNeededExpPerLevel[] = {0,     250,   500,   1150,  2250,  4600,  250,   500,   1150,
                                      2250,  4600,  6000,  7450,  8750,  10000, 11500, 12375, 13800,
                                      15000, 16350, 17650, 18800, 21500, 23550, 25750, 28000};

bool Holds(const std::vector<std::string>& list, const std::string& text) {
    return std::ranges::find(list, text) != list.end();
}

/// A list that is too short grows.
template <class T>
T& At(std::vector<T>& list, int place) {
    if (place >= int(list.size())) list.resize(std::size_t(place + 1));
    return list[std::size_t(place)];
}

Json AdventuresToJson(const engine::OrderedMap<std::string, CompletedEscapeRooms>& adventures) {
    Json list = Json::array();
    for (const auto& [id, adventure] : adventures)
        list.push_back({{"escaperooms_id", id}, {"stars", adventure.gems}, {"status", adventure.state}});
    return list;
}

}  // namespace

void ChildProfile::CallLocalSave() const {
    if (LocalSaveEnabled) OnSaveCall.Raise();
}

bool ChildProfile::IsFlagPresent(const std::string& flag) const { return Holds(Flags, flag); }

void ChildProfile::AddFlag(const std::string& flag) {
    if (IsFlagPresent(flag)) return;
    Flags.push_back(flag);
    CallLocalSave();
}

void ChildProfile::SetTimeFlags(const std::vector<std::string>& flags) {
    for (const std::string& flag : flags)
        if (!IsFlagPresent(flag)) Flags.push_back(flag);
}

bool ChildProfile::ContainMicroGame(const std::string& microGame) const {
    return Holds(CompletedMicrogames, microGame);
}

void ChildProfile::AddMicroGame(const std::string& microGame) {
    if (ContainMicroGame(microGame)) return;
    CompletedMicrogames.push_back(microGame);
    CallLocalSave();
}

bool ChildProfile::IsPassEscapeRoom(const std::string& adventure) const {
    return CompletedEscapeRoomsList.ContainsKey(adventure);
}

void ChildProfile::AddPassedEscapeRoom(const std::string& adventure, int newStars) {
    CompletedEscapeRoomsList[adventure] = {adventure, newStars, "passed"};
    CallLocalSave();
}

bool ChildProfile::EscapeRoomUpdateNeeded(const std::string& adventure, int newStars) const {
    return StarsGottenFromAdventure(adventure) < newStars;
}

int ChildProfile::GetLastEscapeRoomIndex() const {
    const auto end =
        std::ranges::find_if(escapeRoomInfos, [this](auto& each) { return !IsPassEscapeRoom(each.RoomUID); });
    return std::max(int(end - escapeRoomInfos.begin()) - 1, 0);
}

std::vector<std::string> ChildProfile::GetPassedEscapeRoomIDs() const { return CompletedEscapeRoomsList.Keys(); }

std::string ChildProfile::GetPassedEscapeRoomState(const std::string& adventure) const {
    const CompletedEscapeRooms* entry = CompletedEscapeRoomsList.TryGetValue(adventure);
    return entry ? entry->state : "";
}

int ChildProfile::StarsGottenFromAdventure(const std::string& adventure) const {
    const CompletedEscapeRooms* entry = CompletedEscapeRoomsList.TryGetValue(adventure);
    return entry ? entry->gems : -1;
}

void ChildProfile::CleanCompletedAdventures() {
    for (const std::string& adventure : CompletedEscapeRoomsList.Keys()) {
        const CompletedEscapeRooms& entry = CompletedEscapeRoomsList.At(adventure);
        if (entry.gems == 0 && entry.state.empty()) CompletedEscapeRoomsList.Remove(adventure);
    }
}

std::string ChildProfile::GetAllAdventureProgress() const {
    if (CompletedEscapeRoomsList.Empty()) return "none";
    std::string lines;
    for (int number = 1; const auto& [adventure, entry] : CompletedEscapeRoomsList)
        lines += "[ Adventure " + std::to_string(number++) + " - " + std::to_string(entry.gems) + " trophies ]\n";
    return lines;
}

int ChildProfile::DeductAdventureExp() const {
    int left = exp;
    for (const auto& [adventure, entry] : CompletedEscapeRoomsList) left -= StarsToExp(entry.gems);
    return left;
}

int ChildProfile::StarsToExp(int adventureStars) {
    switch (adventureStars) {
        case 1:
            return 100;
        case 2:
            return 225;
        case 3:
            return 375;
        default:
            return 0;
    }
}

void ChildProfile::UpdateXP(int amount) {
    if (amount != 0) lastExp = exp;
    exp += amount;
    UpdateLevel();
    CallLocalSave();
}

void ChildProfile::ChangeLevelByExp(int experience) {
    for (int reached = 0; const int needed : kNeededExpPerLevel) {
        neededExp = needed;
        if (experience < needed || ++reached == std::size(kNeededExpPerLevel)) return;
        level = reached;
        lastLevelsNeededExp = needed;
    }
}

float ChildProfile::GetPercentToNextLevel() const {
    const int length = neededExp - lastLevelsNeededExp;
    return length > 0 ? std::min(float(exp - lastLevelsNeededExp) / float(length), 1.f) : 0;
}

void ChildProfile::AddPassedLesson(int subject, int course, int lesson, int newStars) {
    At(At(subjectsInfo, subject).CoursesInfoList, course).Pass(lesson, newStars);
}

void ChildProfile::CalculateTrophiesForActivity() {
    stars = 0;
    for (const SubjectInfo& subject : subjectsInfo)
        for (const CourseInfo& course : subject.CoursesInfoList)
            if (!course.LessonList.empty()) stars += course.LessonList.back().Gems;
    for (const auto& [adventure, entry] : CompletedEscapeRoomsList) stars += entry.gems;
    CallLocalSave();
}

const SubjectInfo* ChildProfile::FindSubjectInfo(const std::string& subjectId) const {
    const auto subject = std::ranges::find(subjectsInfo, subjectId, &SubjectInfo::SubjectUID);
    return subject == subjectsInfo.end() ? nullptr : &*subject;
}

SubjectInfo* ChildProfile::FindSubjectInfo(const std::string& subjectId) {
    return const_cast<SubjectInfo*>(std::as_const(*this).FindSubjectInfo(subjectId));
}

Json ChildProfile::AvatarToDict() const {
    Json skins;
    for (const auto& [part, skin] : avatar) skins[part] = skin;
    return skins;
}

std::string ChildProfile::GetSelectionUpdate() const {
    Json update{{"uuid", uuid}, {"name_color", selectedNametag}, {"robot", selectedRobot}};
    if (!selectedStickers.empty()) update["stickers"] = selectedStickers;
    if (!avatar.Empty()) update["avatar"] = AvatarToDict();
    if (!selectedTitle.empty()) update["title"] = selectedTitle;
    if (!selectedProfilePic.empty()) update["pic"] = selectedProfilePic;
    return engine::WriteJson(update);
}

std::string ChildProfile::ToJson() const {
    return engine::WriteJson({{"id", id},
                              {"uuid", uuid},
                              {"name", name},
                              {"age", age},
                              {"password", password},
                              {"total_points", exp},
                              {"avatar", AvatarToDict()},
                              {"one_time_visit_locations", Flags},
                              {"progress_courses_indexes", SubjectInfo::ToJsonArray(subjectsInfo)},
                              {"completed_escaperooms", AdventuresToJson(CompletedEscapeRoomsList)}});
}

engine::OrderedMap<std::string, std::string> ChildProfile::ProgressToSendableData() const {
    engine::OrderedMap<std::string, std::string> fields;
    if (!password.empty()) fields["password"] = password;
    fields["total_points"] = std::to_string(DeductAdventureExp());
    fields["avatar"] = engine::WriteJson(AvatarToDict());
    fields["progress_courses_indexes"] = engine::WriteJson(SubjectInfo::ToJsonArray(subjectsInfo));
    if (!currentEscapeRooms.empty()) fields["current_escaperooms"] = engine::WriteJson(currentEscapeRooms);
    if (!Flags.empty()) fields["one_time_visit_locations"] = engine::WriteJson(Flags);
    return fields;
}

}  // namespace backend
