#pragma once

class Component;

// Lets a component of a special kind take the place of a general one on the same object: it gets the fields that scene data sets,
// and the references and operations that their tree has of the other, which is destroyed.
void ReplaceComponent(Component& general, Component& special);
