#include "backend/content/InstructionInfo.h"

namespace backend {

PictureRow InstructionInfo::AllPictures() const {
    PictureRow all = instructionImage;
    const auto add = [&all](const PictureRow& row) { all.insert(all.end(), row.begin(), row.end()); };
    if (const auto* survey = std::get_if<MicroGameInfo::Survey>(&microGame.game)) {
        add(survey->OptionA);
        add(survey->OptionB);
    } else if (const auto* pictures = std::get_if<MicroGameInfo::Pictures>(&microGame.game)) {
        add(pictures->RightPicture);
        for (const PictureRow& wrong : pictures->WrongPictures) add(wrong);
    }
    return all;
}

}  // namespace backend
