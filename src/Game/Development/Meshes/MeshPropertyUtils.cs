namespace Tamberlyn.Game;

public static class MeshPropertyUtils
{
    /// <summary>A quad in the x-y plane that faces +z; <paramref name="size"/> is half its edge length.</summary>
    public static (Vector3[] Vertices, int[] Triangles, Vector2[] Uvs, Vector3[] Normals) GetQuad(float size) => (
        [new(-size, -size, 0), new(size, -size, 0), new(size, size, 0), new(-size, size, 0)],
        [0, 1, 2, 0, 2, 3],
        [Vector2.Zero, Vector2.UnitX, Vector2.One, Vector2.UnitY],
        [Vector3.UnitZ, Vector3.UnitZ, Vector3.UnitZ, Vector3.UnitZ]);
}
