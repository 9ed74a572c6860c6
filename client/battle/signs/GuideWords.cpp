#include "client/battle/signs/GuideWords.h"

namespace game {

template <class Word>
static std::vector<Word>& all() {
    static std::vector<Word> words;
    return words;
}

DangerSigns::DangerSigns(std::initializer_list<DangerSign> words) {
    all<DangerSign>().insert(all<DangerSign>().end(), words);
}
DangerAnswers::DangerAnswers(std::initializer_list<DangerAnswer> words) {
    all<DangerAnswer>().insert(all<DangerAnswer>().end(), words);
}
std::span<const DangerSign> DangerSigns::All() { return all<DangerSign>(); }
std::span<const DangerAnswer> DangerAnswers::All() { return all<DangerAnswer>(); }

} // namespace game
