using System.Numerics;

namespace Tamberlyn.Engine.Tests.Graphics;

public sealed class FaceGroupsTests
{
    /// <summary>Faces to the left at x = 1 and 3, to the right at x = 5, and up at y = 2.</summary>
    static readonly (Vector3 Normal, Vector3 Point)[] faces = [(-Vector3.UnitX, new(1, 0, 0)), (-Vector3.UnitX, new(3, 0, 0)), (Vector3.UnitX, new(5, 0, 0)), (Vector3.UnitY, new(0, 2, 0))];

    [Theory]
    [InlineData(0, 0, "0-6")] // in front of both left faces
    [InlineData(2, 0, "0-6")] // between them
    [InlineData(4, 0, "")]
    [InlineData(4, 3, "9-12")]
    [InlineData(6, 3, "6-12")]
    [InlineData(0, 3, "0-6 9-12")]
    [InlineData(0, 3, "0-12", 3)] // one draw call is faster than two
    [InlineData(4, 3, "9-12", 3)]
    public void Only_the_directions_that_can_face_the_camera_are_drawn(float x, float y, string drawn, int maxGap = 0)
    {
        var groups = new FaceGroups();
        // Like the corners of merged block faces, normals are tilted a little.
        groups.Read([.. faces.Select(static face => face.Point)], [.. faces.Select(static face => face.Normal + new Vector3(0.01f))], [0, 0, 0, 1, 1, 1, 2, 2, 2, 3, 3, 3]);
        var ranges = new List<(int First, int Count)>();
        groups.CollectVisible(new(x, y, 0), ranges, maxGap);
        Assert.Equal(drawn, string.Join(' ', ranges.Select(static range => $"{range.First}-{range.First + range.Count}")));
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
