/*
 * Build scatters box colliders at random, and each benchmark then sends queries from random
 * positions into them. The random generator is shared, so every query differs from the one before.
 * MoveThenRay also changes the boxes, which shows what a query costs after transforms have moved.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Tamberlyn.Engine;

namespace Tamberlyn.Benchmarks;

/// <summary>Queries in a world with 500 boxes, half of which moved since the last frame.</summary>
[MemoryDiagnoser]
public class PhysicsBenchmarks
{
    readonly List<Transform> boxes = [];
    readonly Collider[] found = new Collider[64];
    readonly RayHit[] hits = new RayHit[64];
    /// <summary>
    /// The fixed seed repeats the same sequence of positions in every run.
    /// </summary>
    readonly Random random = new(1);

    [GlobalSetup]
    public void Build()
    {
        FrameLoop.Reset();
        for (var i = 0; i < 500; i++)
        {
            var box = new SceneObject("Box");
            box.Transform.Position = RandomPosition();
            box.Add<BoxCollider>();
            boxes.Add(box.Transform);
        }
    }

    [Benchmark]
    public bool Ray() => Physics.Raycast(RandomPosition(), RandomPosition(), out _, 50);

    [Benchmark]
    public int Sphere() => Physics.OverlapSphere(RandomPosition(), 0.5f, found);

    [Benchmark]
    public int MovingCapsule() => Physics.CapsuleCast(Vector3.UnitY, Vector3.UnitY * 2, 0.3f, RandomPosition(), hits, maxDistance: 5);

    [Benchmark(Description = "Move 250 boxes, then one ray")]
    public bool MoveThenRay()
    {
        // A step of 2 takes every other box, 250 of 500. The shift adds up over calls: 1000 calls
        // move a box by about one unit.
        for (var i = 0; i < boxes.Count; i += 2)
            boxes[i].LocalPosition += new Vector3(0.001f, 0, 0);
        return Ray();
    }

    /// <summary>
    /// X and Z lie between -60 and 60, Y between -12 and 12, because its share is divided by 5
    /// before the scaling.
    /// </summary>
    Vector3 RandomPosition() => new Vector3(random.NextSingle() - 0.5f, (random.NextSingle() - 0.5f) / 5, random.NextSingle() - 0.5f) * 120;
}
