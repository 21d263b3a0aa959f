namespace Tamberlyn.Game;

/// <summary>How far the chunk is on its way from nothing to a picture. Each stage has a target and a current value.</summary>
public sealed partial class Chunk
{
    public enum GenerationType { None, Simple, Full }

    public GenerationType currentCaves;
    public GenerationType targetCaves;
    public GenerationType currentOres;
    public GenerationType targetOres;
    public GenerationType currentCreatureGeneration;
    public GenerationType targetCreatureGeneration;
    public GenerationType currentCreatureAgressiveGeneration;
    public GenerationType targetCreatureAgressiveGeneration;
    public GenerationType currentCharacterGeneration;
    public GenerationType targetCharacterGeneration;

    // What the chunk holds.
    public bool isNotHaveBlockData = true;
    public bool isNotHaveMeshData = true;

    /// <summary>Terrain, ores and caves are complete.</summary>
    public volatile bool isFilledBlockData;

    /// <summary>The chunk's own light pass ran.</summary>
    public volatile bool isFilledLightData;
    public bool isSurface;
    public bool isWasAnyBlockLoadedOnce;

    /// <summary>A block changed since the chunk's own light pass.</summary>
    public volatile bool isModifiedBlockAnySource;
    public bool isModifiedWithGeneration;

    // Where the chunk is in the work of others. Flags that hand it from thread to thread are volatile.
    public volatile bool isSpawned;
    public volatile bool isMeshArraysFilled;
    public volatile bool isTaskProcessingSyncPoint1;
    public volatile bool isMesherProcessingSyncPoint2;
    public volatile bool isVirtualProcessingSyncPoint3;
    public volatile bool isWaitForProcessing;
    volatile bool _isRaycasted;
    public volatile bool isAddedToRaycastList;
    public volatile bool isAddedToMesherList;
    public bool isAddedToVirtualCreate;
    public volatile bool isWasOnceCompleted;
    public bool isWasPreviouslyHidden;

    /// <summary>The data was generated, so the virtual-chunk queue leaves the chunk alone.</summary>
    public volatile bool isVirtual;
    public volatile bool isAbortRender;
    public bool isJustGenerated;
    public bool isAddedToPostUpdate;
    public volatile bool isShouldRemeshAgain;

    /// <summary>The local player changed something here: the chunk is meshed before all others.</summary>
    public volatile bool isHighPrio;

    /// <summary>Counts up whenever some chunk may look different from what is shown, so that whoever shows chunks knows when to look again.</summary>
    public static int Looks => Volatile.Read(ref looks);
    static int looks;

    /// <summary>
    /// Somebody saw the chunk and had it meshed as it is. Any thread may take that back when something has changed:
    /// a chunk that is shown then gets a new mesh, others when they are seen again.
    /// </summary>
    public bool isRaycasted
    {
        get => _isRaycasted;
        set
        {
            _isRaycasted = value;
            if (value)
                return;
            Interlocked.Increment(ref looks);
            if (entity is not null)
                WorldGeneration.LookAgain(this);
        }
    }

    /// <summary>How many players are near.</summary>
    public int observersCount;
    public int plantCount;
    public int treeCount;
    public int constructionCount;

    /// <summary>Wants at least a quick underground, without ores and caves.</summary>
    public void SetSimple()
    {
        if (targetOres == GenerationType.None)
            targetOres = GenerationType.Simple;
        if (targetCaves == GenerationType.None)
            targetCaves = GenerationType.Simple;
    }

    public void SetFull() => targetCaves = targetOres = GenerationType.Full;

    public void SetCanGenerateEntities() =>
        targetCharacterGeneration = targetCreatureGeneration = targetCreatureAgressiveGeneration = GenerationType.Full;
}
