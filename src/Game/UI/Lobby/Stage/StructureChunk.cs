namespace Tamberlyn.Game;

/// <summary>A structure outside any world, with sky light that is computed for it alone. Safe on a worker.</summary>
sealed class StructureChunk
{
    const int MaxLight = 15;

    readonly LightData lightData;
    readonly CellBox extent;
    readonly byte[,,] lights;

    /// <summary>The pivot is at cell (0, 0, 0). A layer of air is added on every side, through which light reaches the walls.</summary>
    public StructureChunk(StructureData structure, LightData lightData)
    {
        this.lightData = lightData;
        extent = new(-structure.PivotXYZ - Vector3Int.One, structure.SizeXYZ - structure.PivotXYZ);
        Blocks = new(extent.Min, extent.Size);
        Blocks.Place(structure, Vector3Int.Zero);
        lights = new byte[extent.Size.X, extent.Size.Y, extent.Size.Z];
        Structure_CreateIsolatedLight();
    }

    public Diorama Blocks { get; }

    /// <summary>0 to 15; 0 outside the structure.</summary>
    public int Structure_GetLight(Vector3Int cell) => extent.Contains(cell) ? LightAt(cell) : 0;

    /// <summary>The brightness of a model or a plant, 0 to 1. A model that blocks light takes it from the cell above.</summary>
    public float GetCellBrightness(Vector3Int cell) => Math.Max(Structure_GetLight(cell), Structure_GetLight(cell + Vector3Int.Up)) / (float)MaxLight;

    /// <summary>The brightness of one corner of a face, 0 to 1: smooth light, darkened by the face's side and by ambient occlusion.</summary>
    /// <param name="front">The cell in front of the face.</param>
    /// <param name="right">With <paramref name="up"/>, the steps along the face towards the corner.</param>
    public float GetVertexBrightness(Vector3Int front, Face.BlockSide side, Vector3Int right, Vector3Int up)
    {
        var level = CornerShading.GetLevel(Structure_GetLight(front), Structure_GetLight(front + right), Structure_GetLight(front + up), Structure_GetLight(front + right + up));
        return level / (float)MaxLight * (1 - CornerShading.GetOcclusion(lightData, side, IsSolid(front + right), IsSolid(front + up), IsSolid(front + right + up)));
    }

    void Structure_CreateIsolatedLight()
    {
        var pending = new Queue<Vector3Int>();
        foreach (var top in extent with { Min = extent.Min with { Y = extent.Max.Y } })
            for (var cell = top; cell.Y >= extent.Min.Y && !IsSolid(cell); cell += Vector3Int.Down)
            {
                LightAt(cell) = MaxLight;
                pending.Enqueue(cell);
            }
        while (pending.TryDequeue(out var cell))
        {
            var level = LightAt(cell) - lightData.sideBlockAbsorbtion;
            if (!IsTransparent(cell))
                continue;
            foreach (var direction in DioramaMesh.Directions)
                if (cell + direction is var next && extent.Contains(next) && LightAt(next) < level && IsTransparent(next))
                {
                    LightAt(next) = (byte)level;
                    pending.Enqueue(next);
                }
        }
    }

    ref byte LightAt(Vector3Int cell) => ref lights[cell.X - extent.Min.X, cell.Y - extent.Min.Y, cell.Z - extent.Min.Z];

    bool IsSolid(Vector3Int cell) => Blocks.GetBlock(cell) is { passability: BlockPassability.NotPassable };

    bool IsTransparent(Vector3Int cell) => Blocks.GetBlock(cell) is not { transparency: >= BlockTransparency.NotTransparent };
}
