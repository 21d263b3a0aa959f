/*
 * Checks rays, overlaps and shape casts against colliders placed in the scene. Tests create
 * colliders through Make, query Physics directly and compare distances, normals and the order of
 * results. No frames are run, so changes to transforms, layers, activity or meshes must be visible
 * to the very next query. Queries with several results write into a buffer of the caller and
 * return how many entries they filled.
 */
using System.Numerics;

namespace Tamberlyn.Engine.Tests.Collision;

public sealed class PhysicsTests : EngineTest
{
    /// <summary>
    /// Buffers for query results. Only the entries below the returned count belong to the latest
    /// query.
    /// </summary>
    readonly RayHit[] hits = new RayHit[8];
    readonly Collider[] found = new Collider[8];

    [Theory]
    [InlineData(typeof(BoxCollider), 4.5f)]
    [InlineData(typeof(SphereCollider), 4.5f)]
    [InlineData(typeof(CapsuleCollider), 4.5f)]
    public void A_raycast_hits_the_facing_surface(Type kind, float distance)
    {
        Make(kind, new Vector3(100, 3, 5));
        // The direction has length 7, yet the distance below is in world units: 5 to the center
        // minus 0.5 for half the size or the radius.
        Assert.True(Physics.Raycast(new Vector3(100, 3, 0), Vector3.UnitZ * 7, out var hit));
        Assert.Equal(distance, hit.Distance, 0.001f);
        AssertNear(-Vector3.UnitZ, hit.Normal);
        AssertNear(new Vector3(100, 3, 4.5f), hit.Point);
        Assert.False(Physics.Raycast(new Vector3(100, 3, 0), Vector3.UnitZ, out _, maxDistance: 4.4f));
        Assert.False(Physics.Raycast(new Vector3(100, 3, 5), Vector3.UnitZ, out _), "a ray passes the collider it starts in");
    }

    [Fact]
    public void A_hit_on_a_rotated_and_scaled_box_has_the_normal_of_its_side()
    {
        var box = Make(typeof(BoxCollider), new Vector3(0, 0, 10));
        box.Transform.Euler = new Vector3(0, 45, 0);
        box.Transform.LocalScale = new Vector3(2, 1, 2);
        Assert.True(Physics.Raycast(new Vector3(0.5f, 0, 0), Vector3.UnitZ, out var hit));
        AssertNear(Vector3.Normalize(new Vector3(1, 0, -1)), hit.Normal);
        // The turned box has a half diagonal of sqrt(2), so its nearest edge is at 10 - sqrt(2).
        // Its sides slope at 45 degrees, so a ray 0.5 to the side hits 0.5 further on.
        Assert.Equal(10 - MathF.Sqrt(2) + 0.5f, hit.Distance, 0.001f);
    }

    [Fact]
    public void Colliders_follow_their_objects_at_once()
    {
        var box = Make(typeof(BoxCollider), Vector3.Zero);
        var carrier = new SceneObject("carrier");
        box.Transform.SetParent(carrier.Transform);
        Assert.Equal(1, Physics.OverlapSphere(Vector3.Zero, 0.1f, found));
        // Moves the parent and not the box itself, so the collider must react to changes higher up
        // in the hierarchy.
        carrier.Transform.Position = new Vector3(0, 20, 0);
        Assert.Equal(0, Physics.OverlapSphere(Vector3.Zero, 0.1f, found));
        Assert.Equal(1, Physics.OverlapSphere(new Vector3(0, 20, 0), 0.1f, found));
        carrier.SetActive(false);
        Assert.Equal(0, Physics.OverlapSphere(new Vector3(0, 20, 0), 0.1f, found));
    }

    [Fact]
    public void Overlap_results_have_a_stable_order_and_respect_the_layer_mask()
    {
        var made = Enumerable.Range(0, 4).Select(i => Make(typeof(BoxCollider), new Vector3(i * 0.1f, 0, 0))).ToArray();
        made[1].SceneObject.Layer = 5;
        made[2].SceneObject.Layer = Layers.IgnoreRaycast;
        // Mask 1 has just the bit of layer 0, which leaves the first and last box, in the order
        // they were created.
        Assert.Equal(2, Physics.OverlapBox(Vector3.Zero, Vector3.One, found, layerMask: 1));
        Assert.Equal([made[0], made[3]], found[..2]);
        // The default mask includes layer 5 but leaves out IgnoreRaycast.
        Assert.Equal(3, Physics.OverlapBox(Vector3.Zero, Vector3.One, found));
        // The count is limited by the buffer and does not tell how many colliders overlap in
        // total.
        Assert.Equal(1, Physics.OverlapBox(Vector3.Zero, Vector3.One, found.AsSpan(0, 1)));
    }

    /// <summary>
    /// Unturned boxes touch at 0.5 + 0.5 = 1. Turned by 45 degrees, the query box reaches 0.5 *
    /// sqrt(2) = 0.707 along X, so the limit is about 1.207.
    /// </summary>
    [Theory]
    [InlineData(0, 1.05f, false)]
    [InlineData(0, 0.95f, true)]
    [InlineData(45, 1.15f, true)]
    [InlineData(45, 1.25f, false)]
    public void A_rotated_overlap_box_is_tested_by_its_exact_shape(float degrees, float distance, bool overlaps)
    {
        Make(typeof(BoxCollider), new Vector3(distance, 0, 0));
        var turn = Angles.FromEuler(new Vector3(0, degrees, 0));
        Assert.Equal(overlaps, Physics.OverlapBox(Vector3.Zero, new Vector3(0.5f), found, turn) == 1);
    }

    [Fact]
    public void A_box_cast_reports_initial_overlaps_first_then_hits_by_distance()
    {
        // Created from far to near, so that creation order can't pass for order by distance.
        var far = Make(typeof(BoxCollider), new Vector3(0, 6, 0));
        var near = Make(typeof(BoxCollider), new Vector3(0, 3, 0));
        var inside = Make(typeof(BoxCollider), new Vector3(0, 0.2f, 0));
        Assert.Equal(3, Physics.BoxCast(Vector3.Zero, new Vector3(0.4f), Vector3.UnitY, hits));
        Assert.Equal([inside, near, far], hits[..3].Select(hit => hit.Collider));
        Assert.Equal(0, hits[0].Distance);
        // The near box begins at 3 - 0.5 = 2.5 and the cast box ends at 0.4, which leaves 2.1.
        Assert.Equal(2.1f, hits[1].Distance, 0.001f);
        AssertNear(-Vector3.UnitY, hits[1].Normal);
        // When the buffer is too small, the farthest hits are dropped, not the ones found last.
        Assert.Equal(2, Physics.BoxCast(Vector3.Zero, new Vector3(0.4f), Vector3.UnitY, hits.AsSpan(0, 2)));
        Assert.Equal([inside, near], hits[..2].Select(hit => hit.Collider));
    }

    [Fact]
    public void A_capsule_that_falls_on_a_box_stands_on_its_top()
    {
        var floor = (BoxCollider)Make(typeof(BoxCollider), new Vector3(900, 60, -700));
        floor.Size = new Vector3(4, 1, 4);
        var feet = new Vector3(900.3f, 61, -700.2f);
        // The two points are the centers of the end spheres, so the lowest point of the capsule is
        // at the feet, Y = 61. The floor ends at 60.5, which gives a fall of 0.5, whatever the
        // length of the direction.
        var count = Physics.CapsuleCast(feet + new Vector3(0, 0.3f, 0), feet + new Vector3(0, 1.3f, 0), 0.3f, new Vector3(0, -2, 0), hits, maxDistance: 2);
        Assert.Equal(1, count);
        AssertNear(Vector3.UnitY, hits[0].Normal);
        Assert.Equal(0.5f, hits[0].Distance, 0.002f);
        AssertNear(new Vector3(900.3f, 60.5f, -700.2f), hits[0].Point);
    }

    [Fact]
    public void A_mesh_collider_is_hit_at_its_triangles_and_follows_mesh_changes()
    {
        var mesh = new Mesh();
        // The triangle covers the half of the square where Z is at least X; the ray that must miss
        // passes through the other half.
        mesh.SetVertices([new(-1, 0, -1), new(-1, 0, 1), new(1, 0, 1)]);
        mesh.SetIndices([0, 1, 2]);
        var collider = (MeshCollider)Make(typeof(MeshCollider), new Vector3(0, -5, 0));
        collider.Mesh = mesh;
        Assert.True(Physics.Raycast(new Vector3(-0.5f, 0, 0.5f), -Vector3.UnitY, out var hit));
        Assert.Equal(5, hit.Distance, 0.001f);
        AssertNear(Vector3.UnitY, hit.Normal);
        Assert.False(Physics.Raycast(new Vector3(0.5f, 0, -0.5f), -Vector3.UnitY, out _), "beside the triangle");
        // Changes the mesh without assigning it to the collider again. The triangle is now at
        // world height 9 - 5 = 4, above the start of the rays.
        mesh.SetVertices([new(-1, 9, -1), new(-1, 9, 1), new(1, 9, 1)]);
        Assert.False(Physics.Raycast(new Vector3(-0.5f, 0, 0.5f), -Vector3.UnitY, out _));
        // This ray meets the triangle from its underside, so both sides can be hit.
        Assert.True(Physics.Raycast(new Vector3(-0.5f, 0, 0.5f), Vector3.UnitY, out _));
    }

    static Collider Make(Type kind, Vector3 position)
    {
        var holder = new SceneObject(kind.Name);
        holder.Transform.Position = position;
        return (Collider)holder.Add(kind);
    }

    /// <summary>
    /// Allows a distance of 0.002 between the two points, as the results of shape queries are not
    /// exact.
    /// </summary>
    static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True((expected - actual).Length() < 0.002f, $"expected {expected}, found {actual}");
}
