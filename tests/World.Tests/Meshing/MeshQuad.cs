namespace Tamberlyn.World.Tests.Meshing;

/// <summary>A quad read back from a chunk mesh. The texture is the layer in the shared submesh, and otherwise the material.</summary>
sealed record MeshQuad(Vector3[] Corners, int Side, string Texture, Color Color)
{
    public static IEnumerable<MeshQuad> ReadAll(ChunkMesh mesh)
    {
        Assert.Equal([mesh.vertices.Count, mesh.vertices.Count, mesh.vertices.Count], [mesh.colors.Count, mesh.normals.Count, mesh.uvs.Count + mesh.uvs2D.Count]);
        return mesh.trianglesOneMaterial.SelectMany((indices, subMesh) => indices.Items.ToArray().Chunk(6).Select(quad => quad.Min()).Select(first => new MeshQuad(
            mesh.vertices.Items.Slice(first, 4).ToArray(),
            Array.FindIndex(FaceUtil.DirectionFaces, direction => Vector3.Dot(direction, mesh.normals[first]) > 0.9f),
            mesh.UsesTextureArray(subMesh) ? $"layer {mesh.uvs2D[first].Z}" : $"material {mesh.materialIds[subMesh]}",
            mesh.colors[first])));
    }

    /// <summary>The centers of the single faces that it covers, in world blocks.</summary>
    public IEnumerable<Vector3> GetFaceCenters(Vector3 origin)
    {
        var (across, up) = (Corners[3] - Corners[0], Corners[1] - Corners[0]);
        var (columns, rows) = (Math.Max(MathF.Round(across.Length()), 1), Math.Max(MathF.Round(up.Length()), 1));
        for (var column = 0; column < columns; column++)
            for (var row = 0; row < rows; row++)
                yield return origin + Corners[0] + across * ((column + 0.5f) / columns) + up * ((row + 0.5f) / rows);
    }
}
