using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Fills the record while a world loads, from its template, its save or the master's download.</summary>
public sealed partial class BlockEdits
{
    const int UnpackedBlocksPerFrame = 5000;

    /// <summary>Set when <see cref="UnpackBlocks"/> has finished.</summary>
    public bool isBlocksRecieved;

    /// <summary>Records the cells of a save, and queues all recorded cells into their chunks. Runs on a worker, before any chunk is generated.</summary>
    internal void Load(object[] savedBlocks, object[] savedRotations)
    {
        blocks.EnsureCapacity(savedBlocks.Length / 2);
        changedDuringPlayBlocks.EnsureCapacity(savedBlocks.Length / 2);
        foreach (var (index, blockId) in PairArray.Read(savedBlocks))
            MergeBlock(index, blockId, cacheChanged: true);
        changedDuringPlayRotations.EnsureCapacity(savedRotations.Length / 2);
        foreach (var (index, state) in PairArray.Read(savedRotations))
            if (IsCellIndex(index))
                SaveRotation(index, (byte)state, cacheChanged: true);
        // Without a template, the save's own arrays hold every recorded cell.
        SetBlockArray(world.IsBasedOnSnapshot ? GetBlockArray() : savedBlocks);
        SetRotationsArray(world.IsBasedOnSnapshot ? GetRotationsArray() : savedRotations);
    }

    /// <summary>Merges received blocks into <see cref="blocks"/> over several frames, and moves the loading bar.</summary>
    /// <param name="temp">Block ids by cell index.</param>
    /// <param name="cacheChanged">They also belong in the save, as opposed to coming from a template.</param>
    public IEnumerator UnpackBlocks(Dictionary<int, ushort> temp, bool cacheChanged)
    {
        var iterated = 0;
        foreach (var (index, blockId) in temp)
        {
            if (++iterated % UnpackedBlocksPerFrame == 0)
            {
                LoadingMenu.Existing.OrNull()?.SetStagedProgress(LocalizationManager.GetLocalizeData().populatingBlocks, 1, (float)iterated / temp.Count);
                yield return null;
            }
            MergeBlock(index, blockId, cacheChanged);
        }
        isBlocksRecieved = true;
    }

    /// <summary>Uses <see cref="WorldEntity.size"/> and not <see cref="WorldConstants"/>, which are not set yet during a download.</summary>
    void MergeBlock(int index, ushort blockId, bool cacheChanged)
    {
        if (!IsCellIndex(index))
            return;
        ushort oldBlockId;
        lock (blocks)
        {
            oldBlockId = blocks.GetValueOrDefault(index);
            blocks[index] = blockId;
        }
        if (cacheChanged)
            SetLocked(changedDuringPlayBlocks, index, blockId);
        CachBlockData(BlockUtil.GetWorldPositionByIndex(index, world.size), blockId, oldBlockId, updateMinimap: false, cacheDuringPlay: false);
    }

    /// <summary>Records the states of a template or of the master's download.</summary>
    internal void MergeRotations(object[] pairs, bool cacheChanged)
    {
        foreach (var (index, state) in DeserializeBlocksPropertyArray(pairs))
            if (IsCellIndex(index))
                SaveRotation(index, state, cacheChanged);
    }

    bool IsCellIndex(int index) => 256 << (int)world.size is var width && (uint)index < width * 256 * width;
}
