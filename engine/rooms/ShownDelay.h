#pragma once

// How late another player's object is shown, so that there is nearly always a newer state to move towards. The minimum is enough for most
// connections. If states arrive later, the object is shown as late as they arrive, and a little more; the less evenly they arrive, the
// more.
class ShownDelay {
public:
    void Heard(double sentAt);    // call this for each state that is newer than all before it
    double Moment(double least);  // the moment whose state is shown now, by Rooms::FrameClock. Call it once a frame

private:
    double newest = 0;              // when the newest state was sent; 0: none has arrived yet
    double needed = 0, jitter = 0;  // how old that state is when the next one arrives: the average, and how far it is off that, in seconds
    double delay = 0;               // seconds by which the object is shown late
};
