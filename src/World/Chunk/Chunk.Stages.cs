namespace Tamberlyn.World;

/// <summary>
/// The chunk's progress through generation, lighting, meshing and display. Flags shared between threads are volatile.
/// </summary>
/// <remarks>
/// <para>Streaming pass (WorldGeneration.Selection, .Chain and .Streaming), in order:</para>
/// <list type="number">
/// <item>Main thread: raises the target levels, clears <see cref="isAbortRender"/>, sets <see cref="isTaskProcessingSyncPoint1"/>.</item>
/// <item>Workers: terrain, ores, caves, villages, then <see cref="isFilledBlockData"/> and <see cref="isVirtual"/>.</item>
/// <item>Workers: creatures and villagers (master client only), then player edits and <see cref="isWasAnyBlockLoadedOnce"/>.</item>
/// <item>Workers: <see cref="isFilledLightData"/> (not on a headless server), border light, then <see cref="isWasOnceCompleted"/>.</item>
/// <item>Main thread: has the neighbours relit, clears <see cref="isTaskProcessingSyncPoint1"/>, sets <see cref="isSpawned"/>.</item>
/// </list>
/// <para>Meshing (WorldGeneration.MesherShow), after the view sweep finds the spawned chunk or a block changes:</para>
/// <list type="number">
/// <item>Main thread: sets <see cref="isRaycasted"/>, then <see cref="isAddedToMesherList"/> and <see cref="isWaitForProcessing"/>.</item>
/// <item>Worker: clears <see cref="isWaitForProcessing"/>, sets <see cref="isMesherProcessingSyncPoint2"/>. If the chunk is hidden or unlit,
/// it clears <see cref="isAddedToMesherList"/> instead of meshing.</item>
/// <item>Worker: builds the mesh, sets <see cref="isMeshArraysFilled"/>, clears <see cref="isMesherProcessingSyncPoint2"/>.</item>
/// <item>Main thread: uploads or discards the mesh, clears <see cref="isMeshArraysFilled"/>, then <see cref="isAddedToMesherList"/>,
/// and queues the chunk again if <see cref="isShouldRemeshAgain"/> was set and it is not hidden.</item>
/// </list>
/// <para>
/// <see cref="ChunkGeneration.HideChunk"/> (main thread) clears <see cref="isSpawned"/> and <see cref="isRaycasted"/> and sets
/// <see cref="isAbortRender"/> and <see cref="isWasPreviouslyHidden"/>. Blocks and light stay, so the next pass skips the finished steps.
/// "Never cleared" below ignores <see cref="SimulateStartupCreation"/>, which resets every flag.
/// </para>
/// </remarks>
public sealed partial class Chunk
{
    public enum GenerationType { None, Simple, Full }

    // Levels only increase. The main thread raises a target when it selects the chunk; the worker that runs the step
    // raises the current level as the step starts.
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

    /// <summary>
    /// The chunk holds nothing but air. Cleared by any thread that writes another block, and brought up to date by the mesher worker.
    /// </summary>
    public bool isNotHaveBlockData = true;

    /// <summary>Cleared by the mesher worker when it emits the chunk's first face; never set again.</summary>
    public bool isNotHaveMeshData = true;

    /// <summary>Terrain, villages and the targeted ore and cave levels are generated. Set by a streaming or virtual batch worker; never cleared.</summary>
    public volatile bool isFilledBlockData;

    /// <summary>Set by a worker after the first isolated light pass; never cleared. Light propagation and the mesh queue skip chunks without it.</summary>
    public volatile bool isFilledLightData;

    /// <summary>Set by the terrain and border light steps; never cleared, and not read by the game.</summary>
    public bool isSurface;

    /// <summary>Set by a worker after the first pass that applies player edits, even if there are none; never cleared.</summary>
    public bool isWasAnyBlockLoadedOnce;

    /// <summary>
    /// Blocks changed without a light update. Set by workers (caves, structures, player edits) and by a main-thread block update
    /// in an unlit chunk. Cleared by a worker just before the isolated light pass, so a change during that pass triggers another.
    /// </summary>
    public volatile bool isModifiedBlockAnySource;

    /// <summary>
    /// Player edits must be reapplied. Set by workers that write generated blocks, and by the main thread for changes received
    /// while connecting. Cleared by the worker that applies the edits.
    /// </summary>
    public bool isModifiedWithGeneration;

    /// <summary>Streamed in and eligible for meshing. Main thread: set at the end of a streaming pass, cleared on hiding.</summary>
    public volatile bool isSpawned;

    /// <summary>The mesh buffers await upload. Set by the last mesher stage; cleared by the main thread after it uploads or discards them.</summary>
    public volatile bool isMeshArraysFilled;

    /// <summary>
    /// Held by a streaming pass. Main thread: set on selection, cleared when the pass ends or fails. Meanwhile mesher workers
    /// and virtual batches do not take the chunk, but a mesher that already has it keeps running.
    /// </summary>
    public volatile bool isTaskProcessingSyncPoint1;

    /// <summary>Being meshed. Set and cleared by the mesher worker. Virtual batches do not take the chunk meanwhile.</summary>
    public volatile bool isMesherProcessingSyncPoint2;

    /// <summary>Held by a virtual batch; streaming skips the chunk while it is set. Main thread: set when the batch starts, cleared when it ends.</summary>
    public volatile bool isVirtualProcessingSyncPoint3;

    /// <summary>In the mesh queue and not yet taken by a worker. Written under the queue's lock.</summary>
    public volatile bool isWaitForProcessing;
    volatile bool _isRaycasted;

    /// <summary>In the results of <see cref="ViewSweep"/>. Set by the sweep's worker; cleared when the main thread processes the results.</summary>
    public volatile bool isAddedToRaycastList;

    /// <summary>
    /// Queued, being meshed or awaiting upload; prevents a second worker from using the mesh buffers. Written under the queue's lock.
    /// A headless server sets it and <see cref="isWaitForProcessing"/> without queueing, and never clears them.
    /// </summary>
    public volatile bool isAddedToMesherList;

    /// <summary>In the virtual chunk queue. Main thread: set on request, cleared when the chunk leaves the queue.</summary>
    public bool isAddedToVirtualCreate;

    /// <summary>Has been through a full streaming pass. Set by a worker; never cleared. Virtual batches do not set it.</summary>
    public volatile bool isWasOnceCompleted;

    /// <summary>Main thread: set on hiding, cleared after the generation steps of the next pass that takes the chunk (never on a headless server).</summary>
    public bool isWasPreviouslyHidden;

    /// <summary>All players who had it in view have left. Main thread; never cleared.</summary>
    public bool isWasLeft;

    /// <summary>Already generated, so virtual chunk requests ignore it. Set right after <see cref="isFilledBlockData"/>; never cleared.</summary>
    public volatile bool isVirtual;

    /// <summary>Queued and finished meshes are discarded. Main thread: set on hiding, cleared when a streaming pass takes the chunk.</summary>
    public volatile bool isAbortRender;

    /// <summary>The current pass changes the chunk, so its neighbors need an update. Main thread: set on selection, cleared when the pass succeeds.</summary>
    public bool isJustGenerated;

    /// <summary>A neighbor that the current pass relights. Main thread: set after the batch is generated, cleared after relighting or on failure.</summary>
    public bool isAddedToPostUpdate;

    /// <summary>A remesh was requested after a worker took the chunk. Set, and cleared after the upload, by the main thread under the queue's lock.</summary>
    public volatile bool isShouldRemeshAgain;

    /// <summary>Edited by the local player, so it is meshed first. Main thread: set by the block update, cleared after an upload with no remesh pending.</summary>
    public volatile bool isHighPrio;

    /// <summary>
    /// Beside a changed cell, so it is shown together with the others there. Main thread: set by the block update, cleared after an upload with no remesh pending.
    /// </summary>
    public bool isTouchedByEdit;

    /// <summary>Incremented whenever any chunk's mesh becomes stale or a chunk may have come into view, so that the view sweep knows to run again.</summary>
    public static int MeshInvalidationCount => Volatile.Read(ref meshInvalidationCount);
    static int meshInvalidationCount;

    [ModuleInitializer]
    internal static void ResetStagesOnWorldEnd() => WorldLifetime.Ended += static () => meshInvalidationCount = 0;

    /// <summary>
    /// A mesh has been requested for the chunk's current contents. Set by the main thread; any thread clears it to mark the mesh stale.
    /// A shown chunk is then remeshed between streaming passes, any other chunk when the view sweep next finds it.
    /// </summary>
    public bool isRaycasted
    {
        get => _isRaycasted;
        set
        {
            _isRaycasted = value;
            if (value)
                return;
            RequestViewSweep();
            if (entity is not null)
                WorldGeneration.EnqueueStaleChunk(this);
        }
    }

    internal static void RequestViewSweep() => Interlocked.Increment(ref meshInvalidationCount);

    /// <summary>Number of players whose view distance includes the chunk. Main thread only.</summary>
    public int observersCount;
    public int plantCount;
    public int treeCount;
    public int constructionCount;

    public void SetFull() => targetCaves = targetOres = GenerationType.Full;

    public void SetCanGenerateEntities() =>
        targetCharacterGeneration = targetCreatureGeneration = targetCreatureAgressiveGeneration = GenerationType.Full;
}
