/*
 * Times the groundwork for finding paths on a lattice of walkways: collecting its edges with the
 * guides to 80 destinations, and, in a case of its own, laying the lattice. Frame::Reset clears
 * the objects away after each use.
 */
#include <benchmark/benchmark.h>

#include "engine/app/Frame.h"
#include "engine/data/Class.h"
#include "world/paths/Node.h"
#include "world/paths/NodeGraph.h"

namespace {

constexpr int COLUMNS = 20, ROWS = 15, DESTINATIONS = 80;

NodeGraph& LayLattice() {
    NodeGraph& graph = *Object::Create("Walkways")->Add<NodeGraph>();
    // Each column runs from y 0 to 14 and each row from x 0 to 19, so they cross in 20 * 15 = 300
    // places.
    for (float x = 0; x < COLUMNS; ++x) graph.walkways[Concat("column", x)] = {{x, 0}, {x, ROWS - 1}};
    for (float y = 0; y < ROWS; ++y) graph.walkways[Concat("row", y)] = {{0, y}, {COLUMNS - 1, y}};
    return *CopyOf(graph);  // which finds its walkways set when it is created
}

void GuideTrees(benchmark::State& state) {
    NodeGraph& graph = LayLattice();
    const std::vector<Node*> nodes = graph.object->FindAllBelow<Node>();
    size_t guides = 0;
    for (auto _ : state) {
        graph.CollectEdges();
        guides = 0;
        // Spreads the destinations evenly over the nodes: of 300, the second is node 1 * 300 / 80
        // = 3 and the last node 296.
        for (size_t i = 0; i < DESTINATIONS; ++i)
            guides += graph.Guides(*nodes[i * nodes.size() / DESTINATIONS]).size();
    }
    // Each destination must have a guide for each of the 300 nodes, itself included, which makes
    // 24,000.
    if (guides != COLUMNS * ROWS * DESTINATIONS) state.SkipWithError("a node has no guide");
    Frame::Reset();
}
BENCHMARK(GuideTrees)->Unit(benchmark::kMillisecond);

void LayingWalkways(benchmark::State& state) {
    for (auto _ : state) {
        LayLattice();
        Frame::Reset();
    }
}
BENCHMARK(LayingWalkways)->Unit(benchmark::kMillisecond);

}  // namespace
