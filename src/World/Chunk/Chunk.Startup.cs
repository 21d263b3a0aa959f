using System.Reflection;

namespace Tamberlyn.World;

public sealed partial class Chunk
{
    /// <summary>All instance fields except the neighbor links and the observer count, which survive a reset.</summary>
    static readonly FieldInfo[] resetFields = [.. typeof(Chunk).GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
        .Where(static field => field.Name is not (nameof(neighbors) or nameof(observersCount)))];

    /// <summary>The chunk is in a queue or batch that relies on its flags.</summary>
    bool IsBusy => isTaskProcessingSyncPoint1 || isMesherProcessingSyncPoint2 || isVirtualProcessingSyncPoint3
        || isAddedToMesherList && !WorldHost.Peer.IsHeadless || isAddedToRaycastList || isAddedToVirtualCreate || isAddedToPostUpdate;

    /// <summary>
    /// Resets the chunk to its state right after world load: nothing generated, player edits pending.
    /// Main thread only. Returns false if the chunk is queued or being processed.
    /// </summary>
    public bool SimulateStartupCreation()
    {
        if (IsBusy)
            return false;
        WorldHost.Inhabitants.SetCreaturesActive(this, false);
        WorldHost.Inhabitants.SetCharactersActive(this, false);
        ChunkGeneration.HideChunk(this);
        WorldGeneration.RemoveFromSpawnedChunks(this);
        var fresh = WorldGeneration.CreateChunk(position.X >> 4, position.Y >> 4, position.Z >> 4);
        foreach (var field in resetFields)
            field.SetValue(this, field.GetValue(fresh));
        isCreatureActivateQueued = isCharacterActivateQueued = observersCount > 0;
        WorldHost.Edits.CopyEditsToChunk(this);
        return true;
    }
}
