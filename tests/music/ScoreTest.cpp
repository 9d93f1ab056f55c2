#include "harness/TemporaryFolder.h"
#include "tools/musicmaker/Score.h"

#include <gtest/gtest.h>

#include <fstream>

#include "tools/musicmaker/Harmony.h"

namespace {
struct ScoreTest : testing::Test {
    const TemporaryFolder own;
    const std::filesystem::path& folder = own.path;

    ScoreTest() { std::ofstream(folder / "ranges.txt") << "Flute C4 F#5\n"; }

    Score Read(const std::string& text) const {
        std::ofstream(folder / "piece.txt") << "kind battle\ntempo 60\ninstrument lead Flute hold 1\ninstrument pad Strings\ndrums Jazz\n"
                                            << text;
        return Score::Read(folder / "piece.txt", folder, {{"battle", -20.f}});
    }

    static std::vector<int> Keys(const Score& score, size_t instrument) {
        std::vector<int> keys;
        for (const Score::Note& note : score.notes)
            if (note.instrument == instrument) keys.push_back(note.key);
        return keys;
    }
};
}

// Keys are numbered as in MIDI: C4 is 60, and a semitone is 1.
TEST(Harmony, ChordsFindTheirNotesNearby) {
    const struct {
        const char *chord, *token;  // c: the chord, b: its bass, or a step above its root; a comma is an octave down, an apostrophe up
        int near;
        std::vector<int> keys;
    } cases[] = {{"C", "c", 60, {55, 60, 64}}, {"F", "c", 60, {57, 60, 65}}, {"Am", "3", 57, {60}},   {"Am", "5,", 57, {52}},
                 {"D/F#", "b", 40, {42}},      {"G7", "7", 55, {65}},        {"Bb", "10'", 58, {86}}, {"Esus4", "3", 52, {57}}};
    for (const auto& [chord, token, near, keys] : cases) EXPECT_EQ(Chord::Read(chord).Keys(token, near), keys) << chord << ' ' << token;
    EXPECT_EQ(ReadKey("C4"), 60);
    EXPECT_EQ(ReadKey("Bb3"), 58);
    EXPECT_EQ(ReadKey("Cb4"), 59);
    for (const char* wrong : {"H4", "C", "C44", ""}) EXPECT_THROW(ReadKey(wrong), std::runtime_error) << wrong;
    EXPECT_THROW(Chord::Read("Cmoll"), std::runtime_error);
}

// "lead 1 C5:2 _ - | D5:4" names the instrument, the beats of each note, and the notes. C5 lasts two beats and is held (_) for one more,
// then comes a rest (-). content/music/README.md explains the rest.
TEST_F(ScoreTest, ASectionTakesAnothersLinesAndReplacesSome) {
    const Score score = Read(
        "section one\n    chords C F\n    lead 1 C5:2 _ - | D5:4\n    pad 4 1\n    kick 1 X -\n"
        "section two as one\n    lift 2\n    lead 4 E5\n    without kick\nform one two\n");
    EXPECT_EQ(Keys(score, 0), (std::vector{72, 74, 76 + 2, 76 + 2})) << "C5 and D5; then E5 in each bar, lifted";
    EXPECT_EQ(Keys(score, 1), (std::vector{60, 65, 60 + 2, 65 + 2})) << "the chords' roots; then the same, lifted";
    EXPECT_EQ(Keys(score, 2).size(), 4u) << "drums, in the first section only";
    EXPECT_NEAR(score.length, 16, 0.01) << "four bars of four beats, a second each";
    EXPECT_NEAR(score.notes[0].length, 3, 0.05) << "two beats, and one that is held";
    EXPECT_EQ(score.loudness, -20);
}

TEST_F(ScoreTest, NobodyPlaysWhatTheirInstrumentCant) {
    const Score high = Read("section a\n    chords C\n    lead 1 C5 E5 G5 C6\n    pad 4 C7\nform a\n");
    EXPECT_EQ(Keys(high, 0), (std::vector{60, 64, 67, 72})) << "all of it an octave lower";
    EXPECT_EQ(Keys(high, 1), (std::vector{96})) << "no range is known";
    EXPECT_EQ(Keys(Read("section a\n    chords C\n    lead 1 C4 D4 E4 G5\nform a\n"), 0), (std::vector{60, 62, 64, 67}))
        << "only G5 moves: an octave lower the flute lacks the others";
}

TEST_F(ScoreTest, MistakesAreReportedWithTheirLine) {
    const struct {
        const char *text, *complaint;
    } cases[] = {{"section a\n    chords C\n    lead 1 C5 D5 | E5\n", "piece.txt:8: expected whole bars"},
                 {"section a\n    chords C\n    horn 1 C5\n", "piece.txt:8: expected an instrument"},
                 {"section a\n    chords C\n    lead 1 C5:0\n", "piece.txt:8: expected a length"},
                 {"section a as b\n", "piece.txt:6: expected a section that stands above"},
                 {"form nothing\n", "piece.txt:6"}};
    for (const auto& [text, complaint] : cases) try {
            Read(text);
            ADD_FAILURE() << text;
        } catch (const std::exception& error) {
            EXPECT_NE(std::string(error.what()).find(complaint), std::string::npos) << error.what();
        }
}
