#pragma once

class Component;
class Tracked;

// While a tree is being copied: the counterpart of an object or component inside it, none for one outside.
struct CopyMap {
    static Tracked* CopyOf(Tracked& original);
};

// Lets a component of a special kind take the place of a general one on the same object. It gets the values of the fields that scene data
// sets, and whatever in their tree refers to the general one refers to it from now on. The general one is destroyed.
void ReplaceComponent(Component& general, Component& special);
