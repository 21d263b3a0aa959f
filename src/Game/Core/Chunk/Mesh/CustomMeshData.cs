namespace Tamberlyn.Game;

/// <summary>The form of a joined block by its neighbours.</summary>
public enum RuledMeshTile : byte { None, One, TwoAdjacent, TwoOpposite, Three, Four }

/// <summary>A model of a block for workers, relative to the centre of its cell.</summary>
public sealed class CustomMeshData
{
    public required Vector3[] verticies;
    public required int[] triangles;
    public required Vector2[] uvs;
    public required Vector3[] normals;
}

/// <summary>All forms of one block's model; a form that it doesn't have is null.</summary>
public sealed class CustomBlockModels
{
    public CustomMeshData? Decor { get; init; }

    /// <summary>Turned upward, or standing on the floor for blocks that also hang on walls.</summary>
    public CustomMeshData? DecorY { get; init; }

    /// <summary>After use, such as an open door.</summary>
    public CustomMeshData? Interacted { get; init; }
    public CustomMeshData? InteractedY { get; init; }
    public CustomMeshData? WallAttached { get; init; }

    /// <summary>By <see cref="RuledMeshTile"/>, for blocks that join their neighbours.</summary>
    public (CustomMeshData? Model, RuledMeshFallback Fallback)[]? Tiles { get; init; }
}
