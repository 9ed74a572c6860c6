#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "tools/figures/Skeleton.h"

// The space that a figure fills, as a grid of small cells: with hair, hat and clothes, but without capes, tails and
// wings, which flutter.
class Body {
public:
    enum Part : uint8_t { Head, Trunk, Legs, RightArm, LeftArm, InRightHand, InLeftHand, PartCount };

    explicit Body(const Sculptor& figure);

    static constexpr float farthest = 0.1f;

    // The space that the figure fills in a pose.
    class Posed {
    public:
        Posed(const Body& body, const Skeleton& pose);
        // Returns for each part of the body how deep `place` lies inside the part. A negative value is the distance to
        // the part, at most `farthest`.
        std::array<float, PartCount> depths(engine::Vector3 place) const;

    private:
        struct Piece {
            Part part;
            uint8_t bone;
            float squaredReach;
            engine::Vector3 atRest, middle;
            engine::Vector3 right, up, forward;
        };
        const Body& body;
        std::vector<Piece> pieces;
    };

private:
    struct Cell {
        float depth = -farthest;
        uint8_t bone = 0;
    };
    struct Piece { // the cells that follow a bone
        size_t bone;
        Part part;
        engine::Vector3 middle; // in the bind pose
        float reach;
    };
    static constexpr float width = 0.02f; // side of a cell

    size_t cellOf(engine::Vector3 place) const; // cells.size() for a place outside the grid
    void fill(const Sculptor& figure);
    void findInside(const std::vector<bool>& isSurface);
    void measure(const std::vector<bool>& isSurface);

    engine::Vector3 low;
    int columns = 0, rows = 0, layers = 0; // number of cells along x, y and z
    std::vector<Cell> cells;
    std::vector<Piece> pieces;
};
