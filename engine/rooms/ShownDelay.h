#pragma once

// How late another player's object is shown, so that there is nearly always a newer state to move towards. The least is enough for most
// lines. Whose states come later is shown as late as they come, and a little more.
class ShownDelay {
public:
    void Heard(double sentAt);    // a state has come that is newer than the others
    double Moment(double least);  // the time, by Rooms::FrameClock, whose state is shown now. Once a frame

private:
    double lag = 0;    // seconds that a state takes to come, on average
    double delay = 0;  // seconds by which the object is shown late
};
