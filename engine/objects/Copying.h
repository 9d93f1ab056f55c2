#pragma once

class Component;
class Tracked;

// While a tree is being copied, finds the copy of an object or component in it. Null for anything outside the tree.
struct CopyMap {
    static Tracked* CopyOf(Tracked& original);
};

// Replaces a component by one of a derived class on the same object. The new one takes over the fields that scene data sets and, within
// their tree, all references to the old one, which is destroyed.
void ReplaceComponent(Component& general, Component& special);
