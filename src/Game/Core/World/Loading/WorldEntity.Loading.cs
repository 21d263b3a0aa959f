using System.Collections;

namespace Tamberlyn.Game;

/// <summary>The loading sequence: the steps that prepare generation, up to the spawn.</summary>
public sealed partial class WorldEntity
{
    /// <summary>The player cancelled the loading; the sequence returns to the lobby before its next step.</summary>
    public bool cancelationShelduled;

    void OnWorldPropertiesLoaded()
    {
        // Ending the world waits for the running step, so that the step cannot write into the next world.
        var work = WorldWork.Current;
        var isHost = NetworkManager.IsMasterClient;
        var nickname = NicknameRules.Clean(PlayerSaveUtil.GetPlayerNick());
        var sequence = new LoadingSequenceHandler(new(20));
        sequence.AddAsync(() => work.Run(ApplyWorldProperties));
        sequence.Add(OnPropertiesLoaded);
        sequence.Add(WorldFog.UpdateFog);
        sequence.Add(UpdateShadowDistance);
        sequence.AddAsync(() => work.Run(() =>
        {
            ChunkGeneration.InitDefaultHiddenMap();
            // New chunks take their spawn flags from the stored state.
            storedState = isHost ? LoadStoredState(nickname) : null;
        }));
        sequence.AddAsync(() => work.Run(WorldGeneration.InitChunkDataWorld));
        sequence.AddAsync(static () => ChunkCustomMesh.Ready);
        sequence.Add(() => SetTrySpawnPlayerSequence(sequence, work, isHost));
        StartRoutine(RunLoading(sequence));
    }

    void OnPropertiesLoaded()
    {
        IsPropertiesLoaded = true;
        SafeEvent.Raise(PropertiesLoaded);
    }

    /// <summary>Keeps running during play, to pick up steps that are appended later.</summary>
    internal IEnumerator RunLoading(LoadingSequenceHandler sequence)
    {
        while (true)
        {
            sequence.UpdateCanMoveNext();
            if (sequence is { CurrentAsyncOperation: null or { IsCompleted: true }, CanMoveNext: true })
            {
                if (cancelationShelduled)
                {
                    GameManager.LoadLobbyScene();
                    yield break;
                }
                sequence.ExecuteNext();
            }
            yield return null;
        }
    }
}
