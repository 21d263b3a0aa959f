using System.Collections.Concurrent;

namespace Tamberlyn.Game;

public sealed partial class Chunk
{
    ConcurrentDictionary<Vector2Int, (int Height, ushort Block)>? _mapOverrideBlocksLocal;

    /// <summary>Raised for every block written into any chunk, on the writing thread.</summary>
    public static event Action<Chunk, Vector3Int, ushort>? BlockAdded;

    /// <summary>By column: the highest written block that maps show.</summary>
    public ConcurrentDictionary<Vector2Int, (int Height, ushort Block)> MapOverrideBlocksLocal =>
        _mapOverrideBlocksLocal ?? Interlocked.CompareExchange(ref _mapOverrideBlocksLocal, new(), null) ?? _mapOverrideBlocksLocal;

    /// <summary>Keeps the highest block of the column that maps show.</summary>
    public void TryChangeMiniMapDataLocal(Vector3Int local, ushort blockID)
    {
        if (BlockDataBase.Get(blockID) is not { isPresentedOnMap: true })
            return;
        MapOverrideBlocksLocal.AddOrUpdate(new Vector2Int(local.X, local.Z), (local.Y, blockID),
            (_, known) => known.Height > local.Y ? known : (local.Y, blockID));
    }

    void RaiseBlockAdded(Vector3Int place, ushort blockId) => BlockAdded?.Invoke(this, place, blockId);
}
