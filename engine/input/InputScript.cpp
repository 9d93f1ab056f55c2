/*
 * Plays a written list of timed inputs by handing raw events to RawInput. The constructor parses
 * the lines into steps; one that it can't read is logged and left out. Play is meant to be called
 * again and again with a growing time: GoOn first moves and ends the gestures under way, then
 * Start begins the steps that are due. For a key or finger, Start sends the first event and leaves
 * the closing one in `underWay`. If it returns an objection instead, the step is tried again at
 * the next call.
 */
#include "engine/input/InputScript.h"

#include "engine/device/Log.h"
#include "engine/math/Maths.h"

#include <algorithm>
#include <iomanip>
#include <sstream>
#include <stdexcept>

std::function<std::optional<Vec2>(const std::string&)> InputScript::findWidget = [](const std::string&) { return std::nullopt; };
std::function<std::string(const std::string&)> InputScript::whyNotFound = [](const std::string& name) { return "there is no " + name; };
std::function<Vec2(Vec2)> InputScript::toPixels = [](Vec2 units) { return units; };

namespace {
// Splits a line into words. A word with spaces in it is quoted.
class Words {
public:
    explicit Words(const std::string& line) : in(line) {}

    std::string Next(const char* expected) {
        std::string word;
        if (!(in >> std::quoted(word))) throw std::runtime_error(std::string("expected ") + expected);
        return word;
    }
    double Number(const char* expected) { return ToNumber(Next(expected), expected); }
    double Seconds() {
        const double seconds = Number("a number of seconds");
        return seconds >= 0 ? seconds : throw std::runtime_error("expected a number of seconds that is not negative");
    }
    bool Skip(const std::string& word) {
        // A word that doesn't match is put back. clear() must come before seekg(), as a failed
        // read leaves a flag that would block it. Quotes aren't removed here, so a quoted "to" is
        // not the keyword.
        const auto place = in.tellg();
        std::string found;
        if (in >> found && found == word) return true;
        in.clear();
        in.seekg(place);
        return false;
    }
    std::string Rest() {
        std::string rest;
        std::getline(in >> std::ws, rest);
        return rest;
    }

    // The whole word must be a number: in "1.5x", std::stod stops after 3 of 4 characters. If it
    // throws, length stays 0, which leads to the same error.
    static double ToNumber(const std::string& word, const char* expected) {
        size_t length = 0;
        double number = 0;
        try {
            number = std::stod(word, &length);
        } catch (const std::logic_error&) {
        }
        if (length == 0 || length != word.size()) throw std::runtime_error("expected " + std::string(expected) + ", not '" + word + "'");
        return number;
    }

private:
    std::istringstream in;
};
}

InputScript::InputScript(const std::string& text, std::string name, Verbs verbs) : file(std::move(name)), verbs(std::move(verbs)) {
    std::istringstream lines(text);
    std::string line;
    for (int number = 1; std::getline(lines, line); ++number) {
        const std::string content = Words(line).Rest();
        if (content.empty() || content[0] == '#') continue;
        try {
            Append(content);
            // Reached only if Append has added a step. After a bad line, a time with a plus
            // therefore counts from the last good one.
            steps.back().line = number;
        } catch (const std::exception& error) {
            Log::Error(file + ":" + std::to_string(number) + ": " + error.what());
        }
    }
}

void InputScript::Append(const std::string& line) {
    steps.push_back(Parse(line));
}

InputScript::Step InputScript::Parse(const std::string& line) const {
    Words words(line);
    Step step;

    // 1. The time. With a plus, it counts from the previous line.
    const std::string time = words.Next("a time");
    step.time = Words::ToNumber(time, "a time in seconds");
    // After a line at 2, "+0.5" means 2.5. Without a line before it, it means 0.5.
    if (time.starts_with('+') && !steps.empty()) step.time += steps.back().time;

    // 2. The action.
    const auto place = [&]() -> Place {
        const std::string word = words.Next("a widget's name, or x and y");
        // A word made up of digits, dots and minus signs is read as x and needs a y after it, so
        // "42" is never a widget's name.
        if (word.find_first_not_of("0123456789.-") != std::string::npos) return {word, {}};
        return {"", {float(Words::ToNumber(word, "x")), float(words.Number("y"))}};
    };
    const auto key = [&] {
        const std::string keyName = words.Next("a key");
        const Key found = KeyNamed(keyName);
        return found != Key::None ? found : throw std::runtime_error("there is no key '" + keyName + "'");
    };
    const std::string action = words.Next("press, hold, type, tap, touch or drag");
    if (action == "press")
        step.key = key();
    else if (action == "hold") {
        step.key = key();
        step.holding = words.Seconds();
    } else if (action == "type")
        step.text = words.Rest();
    else if (action == "tap")
        step.from = place();
    else if (action == "touch") {
        step.from = place();
        step.holding = words.Seconds();
    } else if (action == "drag") {
        step.from = place();
        if (!words.Skip("to")) throw std::runtime_error("expected 'to' and where the finger goes");
        step.to = place();
        step.moving = words.Skip("in") ? words.Seconds() : 0.3;
        if (words.Skip("hold")) step.holding = words.Seconds();
    } else if (action == "tilt") {
        // The braces guarantee that x, y and z are read from left to right.
        const Vec3 felt{float(words.Number("x")), float(words.Number("y")), float(words.Number("z"))};
        step.verb = [felt] {
            RawInput::Acceleration(felt);
            return std::string();
        };
    } else {
        // Expectations are registered under two words: "expect page" is looked up as a single
        // name.
        const std::string name = action == "expect" ? "expect " + words.Next("what is expected") : action;
        const auto verb = verbs.find(name);
        if (verb == verbs.end()) {
            std::string known = "press, hold, type, tap, touch, drag, tilt";
            for (const auto& [other, _] : verbs) known += ", " + other;
            throw std::runtime_error("expected " + known + ", not '" + name + "'");
        }
        std::vector<std::string> arguments(verb->second.arguments);
        for (std::string& argument : arguments) argument = words.Next("one more word");
        step.verb = [objection = verb->second.objection, arguments] { return objection(arguments); };
    }
    // After "type" there is nothing left to read here: its text takes the rest of the line, even a
    // "within" or a #.
    if (words.Skip("within")) step.patience = words.Seconds();

    if (const std::string rest = words.Rest(); !rest.empty() && !rest.starts_with('#'))
        throw std::runtime_error("did not expect '" + rest + "'");
    return step;
}

void InputScript::Play(double seconds) {
    GoOn(seconds);
    // Steps start in the order of their lines. One with an earlier time than the line above it
    // still waits for that line.
    for (; !failed && next < steps.size() && steps[next].time + delay <= seconds; ++next) {
        const Step& step = steps[next];
        if (const std::string objection = Start(step, seconds); !objection.empty()) {
            waiting = true;
            // A step at 2 with a patience of 5 is tried at each call until 7, and its verb runs
            // anew each time. After a failure no more steps start, but GoOn still ends the
            // gestures under way.
            failed = seconds - step.time - delay >= step.patience;
            if (failed) Log::Error(file + ":" + std::to_string(step.line) + ": " + objection);
            return;
        }
        // If a step at 2 starts at 3.2, the delay becomes 1.2, and a step at 4 starts at 5.2.
        if (waiting) delay = seconds - step.time;  // so that all later lines are delayed too
        waiting = false;
    }
}

// Returns what keeps the step from starting, or an empty text if it has started.
std::string InputScript::Start(const Step& step, double seconds) {
    if (step.verb) return step.verb();
    if (step.key != Key::None) {
        RawInput::Take({RawEvent::Kind::KeyDown, int(step.key)});
        underWay.push_back({{RawEvent::Kind::KeyUp, int(step.key)}, {}, {}, seconds, 0, step.holding});
    } else if (step.from) {
        // Menu pages react to one finger at a time, so a tap on a widget waits until the last one has ended.
        const auto isTap = [](const Gesture& one) { return one.end.kind == RawEvent::Kind::FingerUp && one.moving + one.holding == 0; };
        // This holds back a touch or drag that starts on a widget too, but nothing that starts at
        // x and y.
        if (!step.from->widget.empty() && std::ranges::any_of(underWay, isTap)) return "the tap before it hasn't ended";

        // Both ends are looked up before the finger goes down, so an objection leaves no finger
        // behind. Without a `to`, the finger lifts where it went down.
        const std::optional<Vec2> from = step.from->Find(), to = step.to ? step.to->Find() : from;
        if (!from || !to) return whyNotFound((from ? step.to : step.from)->widget);
        const int finger = ++fingers;
        RawInput::Take({RawEvent::Kind::FingerDown, finger, *from});
        underWay.push_back({{RawEvent::Kind::FingerUp, finger, *to}, *from, *to, seconds, step.moving, step.holding});
    } else {
        RawInput::Take({RawEvent::Kind::Text, 0, {}, step.text});
    }
    return {};
}

void InputScript::GoOn(double seconds) {
    // The predicate also sends the events, which works because std::erase_if calls it exactly once
    // for each gesture.
    std::erase_if(underWay, [seconds](const Gesture& gesture) {
        const double time = seconds - gesture.start;
        if (gesture.moving > 0) {
            const Vec2 position = Lerp(gesture.from, gesture.to, float(time / gesture.moving));
            RawInput::Take({RawEvent::Kind::FingerMove, gesture.end.id, position});
        }
        // A drag that moves for 0.3 and holds for 1 ends 1.3 after its start. A gesture without
        // any duration ends at the next Play, as GoOn runs before Start, so its two events come in
        // different calls.
        const bool over = time >= gesture.moving + gesture.holding;
        if (over) RawInput::Take(gesture.end);
        return over;
    });
}
