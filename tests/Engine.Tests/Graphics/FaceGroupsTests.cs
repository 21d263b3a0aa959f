using System.Numerics;

namespace Tamberlyn.Engine.Tests.Graphics;

public sealed class FaceGroupsTests
{
    /// <summary>Two faces to the left at x = 1 and 3, and one each to the right at x = 5, up at y = 2, to the front at z = 1, slanted, and visible from behind.</summary>
    static readonly (Vector3 Normal, Vector3 Point)[] faces =
    [
        (Vector3.UnitX, new(5, 0, 0)), (-Vector3.UnitX, new(1, 0, 0)), (Vector3.Normalize(new(1, 1, 0)), default), (Vector3.UnitY, new(0, 2, 0)),
        (-Vector3.UnitX, new(3, 0, 0)), (Vector3.UnitZ, new(0, 0, 1)), (Vector3.UnitX * Mesh.TwoSidedNormalLength, default),
    ];

    [Theory]
    [InlineData(0, 0, 0, "left left slanted behind")] // in front of both left faces
    [InlineData(2, 0, 0, "left left slanted behind")] // between them
    [InlineData(4, 0, 0, "slanted behind")]
    [InlineData(4, 3, 0, "up slanted behind")]
    [InlineData(6, 3, 2, "up right front slanted behind")]
    [InlineData(0, 0, 2, "left left front slanted behind")]
    [InlineData(0, 0, 2, "left left up right front slanted behind", 6)] // one draw call is faster than two
    public void Only_the_sides_that_can_face_the_camera_are_drawn(float x, float y, float z, string drawn, int maxGap = 0)
    {
        string[] names = ["right", "left", "slanted", "up", "left", "front", "behind"];
        int[] indices = [.. Enumerable.Range(0, faces.Length).SelectMany(static face => Enumerable.Repeat(face, 3))];
        var groups = new FaceGroups();
        // Like the corners of merged block faces, normals are tilted a little.
        groups.Sort([.. faces.Select(static face => face.Point)], [.. faces.Select(static face => face.Normal + new Vector3(0.005f))], indices);
        var ranges = new List<(int First, int Count)>();
        groups.CollectVisible(new(x, y, z), ranges, maxGap);
        Assert.Equal(drawn, string.Join(' ', ranges.SelectMany(range => indices.Skip(range.First).Take(range.Count).Chunk(3).Select(triangle => names[triangle[0]]))));
    }

    [Theory]
    [InlineData(60, 10, true)] // the line of sight meets the water after 46 blocks
    [InlineData(50, 10, false)] // after 38
    [InlineData(60, 2, false)] // after 24
    [InlineData(60, -1, false)] // the camera is in the water
    [InlineData(6000, 6000, false)] // the sun, when it draws shadows
    public void The_ground_of_a_lake_is_left_out_where_the_water_looks_opaque(float distance, float height, bool isHidden)
    {
        int[] indices = [0, 1, 2, 3, 4, 5];
        var groups = new FaceGroups();
        Vector3[] vertices = [default, default, default, new(0, -3, 0), new(1, -3, 0), new(0, -3, 1)];
        groups.Sort(vertices, [.. vertices.Select(static _ => new Vector3(0.5f))], indices, firstUnderwater: 3, surface: 0);
        var ranges = new List<(int First, int Count)>();
        groups.CollectVisible(new(-distance, height, 0), ranges);
        Assert.Equal(isHidden ? 3 : 6, ranges.Sum(static range => range.Count));
    }

    [Fact]
    public void The_camera_is_found_in_the_space_of_a_turned_and_scaled_mesh()
    {
        var matrix = Matrix4x4.CreateScale(2, 3, 0.5f) * Matrix4x4.CreateFromYawPitchRoll(1, 2, 3) * Matrix4x4.CreateTranslation(10, 20, 30);
        var queue = new DrawQueue();
        queue.Add(new Mesh(), 0, new Material(Shader.Placeholder), matrix);
        var local = new Vector3(4, -5, 6);
        Assert.True(Vector3.Distance(local, queue[0].ToLocal(Vector3.Transform(local, matrix))) < 1e-4f);
    }
}
