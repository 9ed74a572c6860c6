#include "tools/sounds/Score.h"

#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "tools/sounds/Instruments.h"
#include "tools/sounds/Layers.h"
#include "tools/sounds/Mixing.h"
#include "tools/sounds/Recorded.h"

using namespace engine;

float Piece::number(const std::string& value, float otherwise) const {
    auto found = values.find(value);
    return found == values.end() || found->second.empty() ? otherwise : toFloat(found->second);
}

void Scores::read(const std::string& text) {
    std::string part;
    for (auto& one : split(text, '\n')) {
        const std::string line(trimmed(one));
        if (line.empty() || line[0] == '#') continue;
        if (line[0] == '[') {
            const std::string name = line.substr(1, line.find(']') - 1);
            part = name.starts_with("part ") ? name.substr(5) : "";
            if (!part.empty()) continue;
            pieces.push_back({name, {}, {}});
            for (auto& word : split(line.substr(line.find(']') + 1), ' '))
                if (!word.empty())
                    pieces.back().values[word.substr(0, word.find('='))] =
                        word.find('=') == word.npos ? "" : word.substr(word.find('=') + 1);
        } else if (!part.empty()) {
            auto& into = line.starts_with("melody") ? parts[part].melody : parts[part].chords;
            into = line.substr(line.find(':') + 1);
        } else if (!pieces.empty()) {
            pieces.back().lines.push_back(line);
        }
    }
}

namespace {

std::vector<std::string> words(std::string_view text) {
    auto all = split(std::string(trimmed(text)), ' ');
    std::erase_if(all, [](auto& word) { return word.empty() || word == "|"; });
    return all;
}

// ---- Notes and chords, as half tones: C4 is 60 ----

int toneOf(std::string_view letter) { // half tones above C, for example 6 for F#
    static constexpr int steps[] = {9, 11, 0, 2, 4, 5, 7};
    if (letter.empty() || letter[0] < 'A' || letter[0] > 'G')
        throw FormatError("\"" + std::string(letter) + "\" is no note");
    const bool sharp = letter.size() > 1 && letter[1] == '#', flat = letter.size() > 1 && letter[1] == 'b';
    return steps[letter[0] - 'A'] + sharp - flat;
}
int noteOf(std::string_view text) { return toneOf(text) + 12 * (text.back() - '0' + 1); }
float frequencyOf(int note) { return 440 * std::exp2(static_cast<float>(note - 69) / 12); }

struct Chord {
    float begin, beats;
    std::vector<int> tones; // three at most; the root comes first
    int fifth, bass;
};

Chord chordOf(const std::string& text, float begin, float beats) { // for example D, F#m or A7/C#
    const size_t slash = text.find('/'), root = text.size() > 1 && (text[1] == '#' || text[1] == 'b') ? 2 : 1;
    const std::string kind = text.substr(root, slash == text.npos ? slash : slash - root);
    const int lowest = toneOf(text);
    const int third = lowest + (kind.starts_with("m") ? 3 : 4), fifth = lowest + 7;
    Chord chord{begin, beats, {lowest, third, fifth}, fifth, lowest};
    if (kind == "5") chord.tones = {lowest, fifth};
    if (kind.ends_with("7")) chord.tones.back() = lowest + 10; // at most three tones: the seventh replaces the fifth
    if (slash != text.npos) chord.bass = toneOf(text.substr(slash + 1));
    return chord;
}

int above(int lowest, int tone) { // moves `tone` by octaves, into the octave that begins at `lowest`
    return lowest + ((tone - lowest) % 12 + 12) % 12;
}
// Returns note `which` of the chord: 0 is the lowest one from `lowest` upwards. After the highest note, the chord
// repeats an octave higher.
int chordNote(const Chord& chord, int lowest, int which) {
    std::vector<int> notes;
    for (int tone : chord.tones) notes.push_back(above(lowest, tone));
    std::sort(notes.begin(), notes.end());
    const auto count = static_cast<int>(notes.size());
    return notes[static_cast<size_t>(which % count)] + 12 * (which / count);
}

// Notes that begin at the same time. In a score, "C4*2 (E4 G4)*2 -" is a note and a chord of two beats each, and a
// rest. "{3 C4 D4}" repeats notes three times.
struct Written {
    float begin, beats;
    std::vector<std::string> notes;
};
std::vector<Written> readNotes(std::string text) {
    for (size_t end; (end = text.find('}')) != text.npos;) {
        const size_t begin = text.rfind('{', end), body = text.find(' ', begin);
        const std::string whole = text.substr(body, end - body) + " ";
        std::string part;
        for (int n = toInt(text.substr(begin + 1, body - begin - 1)); n > 0; n--) part += whole;
        text.replace(begin, end - begin + 1, part);
    }
    std::vector<Written> all;
    float at = 0;
    std::string chord;
    for (auto& word : words(text)) {
        chord += (chord.empty() ? "" : " ") + word;
        if (chord[0] == '(' && chord.find(')') == chord.npos) continue;
        const size_t star = chord.find('*');
        const float beats = star == chord.npos ? 1 : toFloat(chord.substr(star + 1));
        auto notes = words(replaced(replaced(chord.substr(0, star), "(", ""), ")", ""));
        std::erase(notes, "-");
        if (!notes.empty()) all.push_back({at, beats, notes});
        at += beats;
        chord.clear();
    }
    return all;
}

// ---- A player: plays the lines of a piece one after the other ----

class Player {
public:
    Player(const Piece& piece, int take)
        : piece(piece), take(take), random(static_cast<uint64_t>(take) * 977 + std::hash<std::string>()(piece.name)) {
        static constexpr float pitches[] = {0, -1, 0.8f, -1.9f, 0.4f, -0.5f, 1.3f, -1.4f};
        pitch = std::exp2(pitches[take % 8] / 12);
        beat = piece.has("bpm") ? 60 / piece.number("bpm", 120) : piece.number("beat", 0.25f);
    }

    float beat, pitch;
    float lead = 0; // seconds before the first beat, for notes that must begin earlier

    // Begins a line. `head` names the instrument, its volume, its place from -1 (left) to 1 (right), and a digit for
    // its volume in each part of the piece.
    void begin(const std::string& head) {
        const auto all = words(head);
        if (all.size() < 2) throw FormatError("\"" + head + "\" should name an instrument and its volume");
        instrument = all[0];
        volume = toFloat(all[1]);
        place = all.size() > 2 ? toFloat(all[2]) : 0;
        levels = all.size() > 3 ? all[3] : "";
        sound = {};
    }
    float level(size_t part) const { // volume of the line in this part of the piece, from 0 to 1
        if (levels.empty()) return 1;
        return part < levels.size() && levels[part] != '.' ? static_cast<float>(levels[part] - '0') / 9 : 0;
    }

    void note(float atBeat, float beats, int tone, float strength) {
        const bool isArranged = piece.has("form");
        const float loose = isArranged ? random.range(-0.006f, 0.006f) : 0;
        strength *= isArranged ? random.range(0.93f, 1.07f) : 1;
        notes.push_back({std::max(0.0f, lead + swung(atBeat) * beat + loose),
                         (swung(atBeat + beats) - swung(atBeat)) * beat * 0.96f, tone, std::min(strength, 1.0f)});
    }
    void finish() { // plays the notes of the line
        if (notes.empty()) return;
        if (const Recorded* recorded = recordedNamed(instrument)) {
            if (recorded->sings) join(notes);
            Stereo played = playRecorded(*recorded, notes, pitch);
            // Recordings differ much in loudness, so they are brought to the same level first. Computed sounds hardly
            // differ.
            makeAsLoudAs(-14, played, false, false);
            const float by = piece.has("form") ? 1 : volume;
            sound.add(0, played.left, by * std::min(1.0f, 1 - place), -1);
            sound.add(0, played.right, by * std::min(1.0f, 1 + place), 1);
            echo = recorded->echo;
        } else {
            const auto& computed = instrumentNamed(instrument);
            for (auto& note : notes)
                add(computed.play({frequencyOf(note.tone) * pitch, note.length, note.strength}, random), note.begin,
                    computed.echo);
        }
        notes.clear();
    }
    void layer(const std::string& text) {
        volume *= take > 0 ? std::exp2(random.range(-0.6f, 0.6f)) : 1;
        add(playLayer(instrument, text, pitch, random), 0, 0.2f);
    }

    std::string instrument;
    float volume = 1; // decibels in music, a factor in other sounds
    Stereo sound; // sound of the current line of the score
    float echo = 0; // how strongly the room echoes the line, from 0 to 1

private:
    // Lets each note last until the next one begins, unless they have the same tone. The last note before a rest ends
    // early.
    static void join(std::vector<Played>& notes) {
        for (size_t i = 0; i < notes.size(); i++) {
            auto next = std::find_if(notes.begin() + static_cast<std::ptrdiff_t>(i), notes.end(),
                                     [&](auto& other) { return other.begin > notes[i].begin + 0.02f; });
            const bool breathes = next == notes.end() || next->begin > notes[i].begin + notes[i].length * 1.1f + 0.02f;
            notes[i].length *= breathes ? 0.9f : next->tone == notes[i].tone ? 0.96f : 1.07f;
        }
    }
    float swung(float at) const { // with swing, notes between two beats come late
        const float late = piece.number("swing", 0.5f), whole = std::floor(at), part = at - whole;
        return whole + (part < 0.5f ? part * 2 * late : late + (part - 0.5f) * 2 * (1 - late));
    }
    void add(const Samples& note, float seconds, float echoed) {
        sound.add(samplesOf(seconds), note, piece.has("form") ? 1 : volume, place);
        echo = echoed;
    }

    const Piece& piece;
    const int take;
    Random random;
    std::vector<Played> notes;
    float place = 0;
    std::string levels;
};

// Returns the part that a word names, and by how many half tones it is played higher: 2 for "MinorA+2".
std::pair<const Part&, int> partOf(const Scores& scores, const std::string& word) {
    const size_t plus = word.find('+');
    const auto part = scores.parts.find(word.substr(0, plus));
    if (part == scores.parts.end()) throw FormatError("There is no part \"" + word + "\"");
    return {part->second, plus == word.npos ? 0 : toInt(word.substr(plus + 1))};
}

// Lets an instrument play through the whole piece, part after part. `text` says what it plays; in a pattern, each
// character is an eighth: a note, or "." for none. Examples of `text`:
//
//     melody -12               the melody of the part, moved by half tones
//     chords A3                its chords, from this note upwards
//     eighths 02.31.24 D3      notes of each chord: 0 is the lowest one from D3 upwards
//     roots 0..0..1. D2        the bass: 0 is the bass note of the chord, 1 its fifth
//     hits X..x..X. D2         a drum: X is loud, x soft
//     hits X..x..X. X.xxX.XX D2    the second pattern is for the last four beats of each part
void playOverParts(const Scores& scores, const Piece& piece, Player& player, const std::string& text) {
    const auto how = words(text);
    if (how.empty()) throw FormatError("\"" + player.instrument + "\" has nothing to play");
    const int key = static_cast<int>(piece.number("key", 0));
    const std::string pattern = how.size() > 1 ? how[1] : "", fill = how.size() > 3 ? how[2] : pattern;
    const int lowest = how[0] == "melody" || how.size() < 2 ? 57 : noteOf(how.back());
    float begin = 0;
    size_t number = 0;
    int lastBass = lowest + 5;
    for (auto& word : split(piece.values.at("form"), ',')) {
        const auto [part, higher] = partOf(scores, word);
        std::vector<Chord> chords;
        float length = 0;
        for (auto& word : words(part.chords)) {
            const size_t star = word.find('*');
            const float beats = star == word.npos ? 4 : toFloat(word.substr(star + 1));
            chords.push_back(chordOf(word.substr(0, star), length, beats));
            length += beats;
        }
        const float level = player.level(number++), strength = 0.35f + 0.65f * level;
        const float bar = piece.number("bar", 4);
        auto play = [&](float at, float beats, int tone, float by) {
            const float phrase = std::fmod(at, 4 * bar) / (4 * bar); // position within four bars, from 0 to 1
            by *= (0.78f + 0.22f * std::sin(pi * std::min(1.0f, phrase * 0.9f + 0.1f))) *
                  (std::fmod(at, bar) == 0 ? 1 : 0.92f);
            player.note(begin + at, beats, tone + key + higher, strength * by);
        };
        if (level > 0 && how[0] == "melody") {
            const int moved = how.size() > 1 ? toInt(how[1]) : 0;
            for (auto& note : readNotes(part.melody))
                for (auto& tone : note.notes) play(note.begin, note.beats, noteOf(tone) + moved, 1);
        } else if (level > 0 && how[0] == "chords") {
            for (auto& chord : chords)
                for (int i = 0; i < 3; i++) play(chord.begin, chord.beats, chordNote(chord, lowest, i), 1);
        } else if (level > 0) {
            for (auto& chord : chords)
                for (float at = chord.begin; at < chord.begin + chord.beats; at += 0.5f) {
                    const std::string& now = at < length - 4 ? pattern : fill;
                    const char sign = now[static_cast<size_t>(at * 2) % now.size()];
                    if (sign == '.') continue;
                    if (how[0] == "hits") {
                        play(at, 0.5f, lowest - key - higher, sign == 'X' ? 1 : 0.55f);
                    } else if (how[0] == "roots") {
                        // The bass note is played an octave higher if that is nearer to the previous one.
                        int bass = above(lowest, chord.bass);
                        if (bass < lowest + 3 && std::abs(bass + 12 - lastBass) < std::abs(bass - lastBass)) bass += 12;
                        if (sign == '0') lastBass = bass;
                        play(at, 1.4f, sign == '0' ? bass : above(bass - 7, chord.fifth), 1);
                    } else {
                        play(at, 0.5f, chordNote(chord, lowest, sign - '0'), std::fmod(at, 2.0f) == 0 ? 1 : 0.8f);
                    }
                }
        }
        begin += length;
    }
}

float beatsOf(const Scores& scores, const Piece& piece) {
    float beats = 0;
    for (auto& name : split(piece.values.at("form"), ','))
        for (auto& word : words(partOf(scores, name).first.chords))
            beats += word.find('*') == word.npos ? 4 : toFloat(word.substr(word.find('*') + 1));
    return beats;
}

// Cuts a loop to this length. Notes that ring on after the end are mixed into the beginning.
void fold(Stereo& sound, size_t length) {
    sound.resize(std::max(sound.size(), length));
    for (Samples* side : {&sound.left, &sound.right})
        for (size_t i = length; i < side->size(); i++) (*side)[i % length] += (*side)[i];
    sound.resize(length);
}

} // namespace

std::string openingOf(const Scores& scores, const Piece& piece) {
    std::string opening;
    int count = 0;
    for (auto& name : split(piece.values.at("form"), ','))
        for (auto& note : readNotes(partOf(scores, name).first.melody))
            if (count++ < 4) opening += note.notes[0].substr(0, note.notes[0].size() - 1) + " ";
    return opening;
}

Stereo play(const Scores& scores, const Piece& piece, int take, const Heard& heard) {
    Stereo sound, sent;
    Player player(piece, take);
    const bool loops = piece.has("loops");
    if (loops && piece.has("form")) player.lead = 0.1f;
    for (auto& line : piece.lines) {
        const size_t colon = line.find(':');
        if (colon == line.npos) throw FormatError("\"" + line + "\" has no colon");
        player.begin(line.substr(0, colon));
        const std::string text = line.substr(colon + 1);
        if (isLayer(player.instrument)) {
            player.layer(text);
        } else if (piece.has("form")) {
            playOverParts(scores, piece, player, text);
        } else {
            for (auto& note : readNotes(text))
                for (auto& tone : note.notes) player.note(note.begin, note.beats, noteOf(tone), 1);
        }
        player.finish();
        if (piece.has("form")) makeAsLoudAs(player.volume - 20, player.sound, false, true);
        if (heard) heard(line, player.sound);
        sound.add(player.sound, 1);
        sent.add(player.sound, player.echo);
    }
    if (loops) {
        const double seconds =
            piece.has("form") ? beatsOf(scores, piece) * 60.0 / piece.number("bpm", 120) : piece.number("loops", 1);
        const auto length = static_cast<size_t>(std::lround(seconds * rate));
        for (Stereo* part : {&sound, &sent}) {
            fold(*part, length);
            for (Samples* side : {&part->left, &part->right})
                std::rotate(side->begin(), side->begin() + static_cast<std::ptrdiff_t>(samplesOf(player.lead)),
                            side->end());
        }
    }
    if (heard) {
        Stereo room;
        room.resize(sound.size());
        addRoom(room, sent, piece.number("room", 0), loops);
        heard("room", room);
    }
    addRoom(sound, sent, piece.number("room", 0), loops);
    if (piece.isMusic()) compress(sound, loops);
    return sound;
}
