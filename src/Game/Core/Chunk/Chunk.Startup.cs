using System.Reflection;

namespace Tamberlyn.Game;

public sealed partial class Chunk
{
    /// <summary>What the chunk keeps: its neighbours, and who is near.</summary>
    static readonly FieldInfo[] resetFields = [.. typeof(Chunk).GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
        .Where(static field => field.Name is not (nameof(neighbors) or nameof(observersCount)))];

    /// <summary>Some list holds the chunk and relies on its marks.</summary>
    bool IsInWork => isTaskProcessingSyncPoint1 || isMesherProcessingSyncPoint2 || isVirtualProcessingSyncPoint3
        || isAddedToMesherList || isAddedToRaycastList || isAddedToVirtualCreate || isAddedToPostUpdate;

    /// <summary>
    /// Makes the chunk what it was when its world had just been opened: nothing is generated, and the players' changes wait for their turn.
    /// Main thread; false while others work on the chunk.
    /// </summary>
    public bool SimulateStartupCreation()
    {
        if (IsInWork)
            return false;
        DeactivateCreatures();
        DeactivateCharacters();
        ChunkGeneration.HideChunk(this);
        WorldGeneration.ForgetSpawned(this);
        var fresh = WorldGeneration.MakeChunk(position.X >> 4, position.Y >> 4, position.Z >> 4);
        foreach (var field in resetFields)
            field.SetValue(this, field.GetValue(fresh));
        isCreatureActivateQueued = isCharacterActivateQueued = observersCount > 0;
        WorldEntity.Instance.OrNull()?.HandOverChanges(this);
        return true;
    }
}
