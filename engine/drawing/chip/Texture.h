#pragma once

#include <functional>
#include <string>

#include "engine/drawing/chip/Image.h"
#include "engine/objects/Shared.h"

// How the pixels of a texture are read.
struct Sampling {
    bool smooth = true;
    bool repeats = false;
    bool mipmaps = false;        // smaller copies, for surfaces that are far away or seen at an angle
    bool premultiplied = false;  // its colours are already multiplied by alpha
};

// A picture to draw with. It is sent to the graphics chip when it is first drawn, so it can be made without a window.
class Texture {
public:
    using Source = std::function<Image()>;  // called at first use, and again after Unload

    std::string name;

    Texture(std::string name, Image image, Sampling sampling = {});  // an empty image gives the stand-in
    Texture(std::string name, Source source, Sampling sampling = {});
    ~Texture();
    Texture(const Texture&) = delete;

    static const Texture& White();                         // one white pixel, for things that have only a colour
    static Shared<Texture> Load(const std::string& name);  // a PNG or JPEG of the content, or one of PaintedPictures

    int Width() const;
    int Height() const;

    void Write(int x, int y, const Image& block);  // ignores what is outside the texture
    void Replace(Image image);
    void Unload();  // frees its memory; with a source it is loaded again at next use, otherwise it stays empty and draws nothing

    unsigned Handle() const;  // for the renderer: the texture's OpenGL name; first sends what has changed

    // Spare: nothing calls these.
    bool Damaged() const;  // shows the stand-in

private:
    void Fetch() const;  // gets the image, unless it is already there
    void Take(Image taken) const;
    void Send() const;

    Source source;
    Sampling sampling;
    mutable Image image;  // dropped once it is sent, if the source can give it again
    mutable int width = 0, height = 0;
    mutable bool loaded = false, damaged = false;
    mutable int changedFrom = 0, changedTo = 0;  // rows that the graphics chip doesn't have yet
    mutable unsigned handle = 0;
    mutable int context = 0;  // Gl::context when the handle was made
};
