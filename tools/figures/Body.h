#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "tools/figures/Skeleton.h"

// The room that a figure takes up, with its hair, hat and clothes, but without what flutters.
class Body {
public:
    enum Part : uint8_t { Head, Trunk, Legs, RightArm, LeftArm, InRightHand, InLeftHand, PartCount };

    explicit Body(const Sculptor& figure);

    static constexpr float farthest = 0.1f;

    // The figure in a pose.
    class Posed {
    public:
        Posed(const Body& body, const Skeleton& pose);
        // How deep a place lies in each part. Below 0: how far away it is, up to "farthest".
        std::array<float, PartCount> depths(engine::Vector3 place) const;

    private:
        struct Piece {
            Part part;
            uint8_t bone;
            float squaredReach;
            engine::Vector3 atRest, middle;
            engine::Vector3 right, up, forward; // of the figure at rest
        };
        const Body& body;
        std::vector<Piece> pieces;
    };

private:
    struct Cell {
        float depth = -farthest;
        uint8_t bone = 0;
    };
    struct Piece { // what follows a bone
        size_t bone;
        Part part;
        engine::Vector3 middle; // at rest
        float reach;
    };
    static constexpr float width = 0.02f; // of a cell

    size_t cellOf(engine::Vector3 place) const; // cells.size(): outside
    void fill(const Sculptor& figure);
    void findInside(const std::vector<bool>& isSurface);
    void measure(const std::vector<bool>& isSurface);

    engine::Vector3 low;
    int columns = 0, rows = 0, layers = 0; // along x, y, z
    std::vector<Cell> cells;
    std::vector<Piece> pieces;
};
