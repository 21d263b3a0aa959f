using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Marks the world ready and hides the loading screen.</summary>
public sealed partial class WorldEntity
{
    /// <summary>How long the loading screen waits for meshes once the player's own chunk is ready.</summary>
    const float MaxMeshingSeconds = 5;

    /// <summary>The same for the chunks within <see cref="SurroundingsRadius"/>, without which the player would see through the ground.</summary>
    const float MaxSurroundingsSeconds = 15;

    /// <summary>In chunks: the player's chunk and all that touch it.</summary>
    const float SurroundingsRadius = 1.75f;

    /// <summary>Consecutive frames with an idle mesher after which the view counts as complete.</summary>
    const int QuietFrames = 5;

    /// <summary>The radius, in chunks, that should be drawn before the screen hides.</summary>
    const int NearRadius = 4;
    const string LoadingRequest = nameof(WorldEntity);

    /// <summary>Waits for the player's chunk, then until the nearby chunks are meshed or the time is up.</summary>
    IEnumerator HideLoadingScreen()
    {
        var player = LocalPlayer.Instance!;
        Edits.TryApplyDuringConnectBlocks();
        LoadGlobalWorldPlayerSave(player);
        var spawnPosition = player.Entity.Transform.Position;
        Saver.WarmUpSaving();
        IsGameReady = true;
        Saver.SaveNewWorldSoon();
        SafeEvent.Raise(OnGameReadyEvent);
        var deadline = Time.RealTimeSeconds + StageTimeoutSeconds;
        while (Time.RealTimeSeconds < deadline && player.Entity.Exists() && (player.NeedTeleport || ChunkAt(player.Entity.Transform.Position) is not { isWasOnceCompleted: true }))
            yield return Wait.EndOfFrame;
        var (elapsed, quiet, isSurrounded) = (0f, 0, false);
        while (elapsed < MaxMeshingSeconds && quiet < QuietFrames || !isSurrounded && elapsed < MaxSurroundingsSeconds)
        {
            yield return Wait.EndOfFrame;
            elapsed += Time.Delta;
            isSurrounded = isSurrounded || !player.Entity.Exists() || AreSurroundingsDrawn(player);
            // Chunks beyond the near radius may still appear after the screen is gone.
            var isNearMissing = WorldGeneration.CurrentRadiusDrawn <= Math.Min(NearRadius, WorldConstants.RadiusDrawChunk - 1);
            quiet = isNearMissing || WorldGeneration.HasMesherBacklog ? 0 : quiet + 1;
            ReportProgress(LoadingStage.Chunks, Math.Min(elapsed / MaxMeshingSeconds, 1), Texts.generatingChunks);
        }
        if (LoadingMenu.Existing.OrNull() is { } view)
        {
            view.RemoveWaitAction(LoadingRequest);
            view.WaitToHide();
        }
        LocalPlayer.Instance?.FinishLoading();
        // By now the others have got the nickname from the master.
        if (player.Entity.Exists())
            NetworkManager.RPC_SendJoinedRoomMessage(NetworkManager.Instance?.Runner, player.Entity.Nickname);
        if (TutorialManager.Instance.IsComplete())
            QuestSystem.Existing?.ShowCurrentTutorial();
        Log.Info("hide_loading_screen");
        CrashReporter.SendKey("position", $"{spawnPosition}");
        CrashReporter.SendKey("host", $"{NetworkManager.IsMasterClient}");
        CrashReporter.SendKey("online", $"{online}");
        CrashReporter.SendLog("hide_loading_screen");
    }

    /// <summary>Whether the chunks around the player are drawn. Requests the missing meshes, since the view sweep can take long to find them.</summary>
    static bool AreSurroundingsDrawn(LocalPlayer player)
    {
        var areDrawn = true;
        foreach (var (offset, _) in ChunkSphere.Within(Math.Min(SurroundingsRadius, WorldConstants.RadiusDrawChunk)))
        {
            if (ServerScene.IsHeadLessServer || ChunkAt(player.Entity.Transform.Position + offset * 16) is not { entity: null } chunk)
                continue;
            player.RequestChunkMesh(chunk);
            // A chunk without faces never gets an entity.
            areDrawn &= chunk is { isRaycasted: true, isAddedToMesherList: false };
        }
        return areDrawn;
    }

    static Chunk? ChunkAt(Vector3 position)
    {
        var cell = Vector3Int.Truncate(position);
        return ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z);
    }
}
