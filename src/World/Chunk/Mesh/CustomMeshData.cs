namespace Tamberlyn.World;

/// <summary>The model variant of a connecting block, chosen by its connected neighbors.</summary>
public enum RuledMeshTile : byte { None, One, TwoAdjacent, TwoOpposite, Three, Four }

/// <summary>A block model in a form that workers can read, relative to the center of its cell.</summary>
public sealed class CustomMeshData
{
    public required Vector3[] verticies;
    public required int[] triangles;
    public required Vector2[] uvs;
    public required Vector3[] normals;

    /// <summary>The same model as an untextured engine mesh, for overlays. Main thread only.</summary>
    public Mesh Mesh => field.OrNull() ?? (field = CreateMesh());

    Mesh CreateMesh()
    {
        var mesh = new Mesh("BlockModel");
        mesh.SetVertices(verticies);
        mesh.SetNormals(normals);
        mesh.SetIndices(triangles);
        return mesh;
    }
}

/// <summary>All variants of one block's model; missing variants are null.</summary>
public sealed class CustomBlockModels
{
    public CustomMeshData? Decor { get; init; }

    /// <summary>Facing up, or standing on the floor for blocks that can also hang on walls.</summary>
    public CustomMeshData? DecorY { get; init; }

    /// <summary>The variant after interaction, such as an open door.</summary>
    public CustomMeshData? Interacted { get; init; }
    public CustomMeshData? InteractedY { get; init; }
    public CustomMeshData? WallAttached { get; init; }

    /// <summary>By <see cref="RuledMeshTile"/>, for blocks that join their neighbours.</summary>
    public (CustomMeshData? Model, RuledMeshFallback Fallback)[]? Tiles { get; init; }

    /// <summary>What a wire adds to its tile to reach one on a step to the left, and one above it.</summary>
    public CustomMeshData? Rise { get; init; }
    public CustomMeshData? Column { get; init; }
}
