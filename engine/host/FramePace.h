#pragma once

// Divides the time that has passed into frames. Many things happen once a frame, so a long frame would cost shots, hits and distance. A
// device that draws slowly therefore plays several frames of the usual length for each picture.
class FramePace {
public:
    static constexpr double usual = 1 / 60.0;  // seconds

    struct Frame {
        double seconds = 0;
        bool shown = true;  // a picture is drawn after this frame
    };
    Frame Next(double passed);  // seconds since the last call

private:
    double due = 0;    // seconds that have passed but aren't played yet
    double spent = 0;  // seconds spent on playing them
    bool catchesUp = false;
};
