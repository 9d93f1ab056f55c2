#pragma once

// Cuts the time that passes into frames. Much happens once a frame, and a long one would lose shots, hits and metres. So a device that
// draws seldom plays several frames of the usual length for each picture.
class FramePace {
public:
    static constexpr double usual = 1 / 60.0;  // seconds

    struct Frame {
        double seconds = 0;
        bool shown = true;  // the last one before a picture
    };
    Frame Next(double passed);  // seconds since the last call

private:
    double due = 0;    // of what has passed, still to be played
    double spent = 0;  // on playing what is due
    bool catchesUp = false;
};
