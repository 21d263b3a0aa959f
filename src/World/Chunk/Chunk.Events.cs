using System.Collections.Concurrent;

namespace Tamberlyn.World;

public sealed partial class Chunk
{
    OnFilled? _onFilledBlock;
    ConcurrentDictionary<Vector2Int, (int Height, ushort Block)>? _mapOverrideBlocksLocal;

    /// <summary>A callback deferred until the chunk's blocks are generated.</summary>
    public delegate void OnFilled();

    /// <summary>Raised for every block written into any chunk, on the writing thread.</summary>
    public static event Action<Chunk, Vector3Int, ushort>? BlockAdded;

    /// <summary>Runs each handler once, when the chunk's blocks are generated, or immediately if they already are.</summary>
    public event OnFilled OnFilledBlock
    {
        add
        {
            OnFilled? old;
            do
                old = _onFilledBlock;
            while (Interlocked.CompareExchange(ref _onFilledBlock, old + value, old) != old);
            if (isFilledBlockData)
                OnFilledBlockAction();
        }
        remove
        {
            OnFilled? old;
            do
                old = _onFilledBlock;
            while (Interlocked.CompareExchange(ref _onFilledBlock, old - value, old) != old);
        }
    }

    /// <summary>Per column, the highest written block that is visible on the minimap.</summary>
    public ConcurrentDictionary<Vector2Int, (int Height, ushort Block)> MapOverrideBlocksLocal =>
        _mapOverrideBlocksLocal ?? Interlocked.CompareExchange(ref _mapOverrideBlocksLocal, new(), null) ?? _mapOverrideBlocksLocal;

    public void OnBlockAdded(Chunk chunk, Vector3Int position, ushort blockID) => BlockAdded?.Invoke(chunk, position, blockID);

    /// <summary>Runs and removes the pending <see cref="OnFilledBlock"/> handlers. An exception in one is logged and does not stop the rest.</summary>
    public void OnFilledBlockAction()
    {
        foreach (var handler in Delegate.EnumerateInvocationList(Interlocked.Exchange(ref _onFilledBlock, null)))
        {
            try
            {
                handler();
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }

    /// <summary>Unlike <see cref="MapOverrideBlocksLocal"/>, this does not create the dictionary.</summary>
    public bool TryGetMapOverride(Vector2Int column, out (int Height, ushort Block) found)
    {
        found = default;
        return _mapOverrideBlocksLocal?.TryGetValue(column, out found) ?? false;
    }

    /// <summary>Records the block if it is the highest one in its column that is visible on the minimap.</summary>
    public void TryChangeMiniMapDataLocal(Vector3Int position, ushort blockID)
    {
        if (BlockDataBase.Get(blockID) is not { isPresentedOnMap: true })
            return;
        MapOverrideBlocksLocal.AddOrUpdate(new Vector2Int(position.X, position.Z), (position.Y, blockID),
            (_, existing) => existing.Height > position.Y ? existing : (position.Y, blockID));
    }
}
