/*
 * Defines the kinds of reliable streams, who may send each one to whom, and where received data
 * goes. DeclareStreams registers direction and size limit of each kind with the runner.
 * OnReliableData then picks the handler by the kind, which travels in the D part of the key. Block
 * changes, chunk requests and player records go to methods of this class, while the parts of a
 * world download are passed on as raw bytes through events.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Reliable data streams, for payloads that are too large for an RPC.</summary>
public sealed partial class NetworkManager
{
    /// <summary>
    /// Peers recognize a stream by these numbers, so all of them must use the same ones. A new kind
    /// needs a number of its own, a declaration in DeclareStreams and a case in OnReliableData.
    /// </summary>
    public const int BULK_UPDATE_BLOCK_STREAM_KEY = 1;
    public const int VIRTUAL_CHUNK_REQUEST_STREAM_KEY = 2;
    public const int PLAYER_SAVE_INVENTORY_STREAM_KEY = 3;
    public const int UPDATE_CLIENT_DATA_STREAM_KEY = 4;
    public const int RECIEVE_TICK_BLOCK_DATA_STREAM_KEY = 5;
    public const int REQUEST_CHANGES_STREAM_KEY = 6;
    public const int SEND_BLOCKS_KEY = 8;
    public const int CORRECT_BLOCKS_STREAM_KEY = 9;
    public const int SEND_ROTATIONS_KEY = 10;
    public const int SEND_CHESTS_KEY = 11;
    public const int SEND_SCRIPTS_KEY = 12;

    const int Kilobyte = 1024;

    /// <summary>
    /// Leaves A, B and C at 0. A received player save is read with A as its save request and B as
    /// its pick-up number.
    /// </summary>
    static ReliableKey GetStreamKey(int kind) => new(0, 0, 0, kind);

    /// <summary>The server disconnects a peer that sends another kind, or a kind that is too large or not its to send.</summary>
    internal static void DeclareStreams(Runner runner)
    {
        // The four streams of block changes share one limit. The master broadcasts the first two,
        // a guest sends its requests to the master, and a correction goes to a single player.
        runner.AllowReliableData(BULK_UPDATE_BLOCK_STREAM_KEY, To.Others, From.Master, MaxChangeBatchBytes);
        runner.AllowReliableData(RECIEVE_TICK_BLOCK_DATA_STREAM_KEY, To.Others, From.Master, MaxChangeBatchBytes);
        runner.AllowReliableData(REQUEST_CHANGES_STREAM_KEY, To.Master, From.Anyone, MaxChangeBatchBytes);
        runner.AllowReliableData(CORRECT_BLOCKS_STREAM_KEY, To.Player, From.Master, MaxChangeBatchBytes);
        runner.AllowReliableData(VIRTUAL_CHUNK_REQUEST_STREAM_KEY, To.Master, From.Anyone, 256 * Kilobyte);
        runner.AllowReliableData(PLAYER_SAVE_INVENTORY_STREAM_KEY, To.Master, From.Anyone, 32 * Kilobyte);
        runner.AllowReliableData(UPDATE_CLIENT_DATA_STREAM_KEY, To.Player, From.Master, 64 * Kilobyte);
        // The parts of a world download get limits in megabytes: 64 * 1024 * 1024 is 67,108,864
        // bytes.
        runner.AllowReliableData(SEND_BLOCKS_KEY, To.Player, From.Master, 64 * Kilobyte * Kilobyte);
        runner.AllowReliableData(SEND_ROTATIONS_KEY, To.Player, From.Master, 64 * Kilobyte * Kilobyte);
        runner.AllowReliableData(SEND_CHESTS_KEY, To.Player, From.Master, 64 * Kilobyte * Kilobyte);
        runner.AllowReliableData(SEND_SCRIPTS_KEY, To.Player, From.Master, 16 * Kilobyte * Kilobyte);
    }

    /// <summary>Returns false and logs a warning if a peer's data is malformed.</summary>
    static bool TryDeserialize<T>(byte[] data, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out T? value) where T : class
    {
        try
        {
            value = BinarySerializer.Deserialize<T>(data);
        }
        catch (Exception error)
        {
            Log.Warning($"Received an unreadable {typeof(T).Name}: {error.Message}");
            value = null;
        }
        // Data that deserializes to null also counts as a failure, but without a warning.
        return value is not null;
    }

    void IRunnerListener.OnReliableData(Runner runner, PlayerRef sender, ReliableKey key, byte[] data)
    {
        switch (key.D)
        {
            // A correction is applied in the same way as a bulk update. Tick changes below differ
            // only in the method that applies them.
            case BULK_UPDATE_BLOCK_STREAM_KEY or CORRECT_BLOCKS_STREAM_KEY:
                ReceiveChanges(sender, data, WorldGeneration.BulkUpdateBlocks.ApplyResolved);
                break;
            case RECIEVE_TICK_BLOCK_DATA_STREAM_KEY:
                ReceiveChanges(sender, data, WorldGeneration.Tick.ApplyResolved);
                break;
            // On a peer that is not the master no case matches, and the request is dropped.
            case REQUEST_CHANGES_STREAM_KEY when isMaster:
                ReceiveChangeRequest(sender, data);
                break;
            case VIRTUAL_CHUNK_REQUEST_STREAM_KEY:
                ReceiveVirtualChunkRequest(sender, data);
                break;
            case PLAYER_SAVE_INVENTORY_STREAM_KEY:
                ReceivePlayerSave(sender, data, saveRequest: key.A, pickUpNumber: key.B);
                break;
            case UPDATE_CLIENT_DATA_STREAM_KEY:
                ReceiveClientData(data);
                break;
            // This and the next three cases do nothing while no listener is subscribed.
            case SEND_ROTATIONS_KEY:
                OnRecievePropertyRotationsEvent?.Invoke(data);
                break;
            case SEND_BLOCKS_KEY:
                OnRecievePropertyBlocksEvent?.Invoke(data);
                break;
            case SEND_CHESTS_KEY:
                OnRecievePropertyChestEvent?.Invoke(data);
                break;
            case SEND_SCRIPTS_KEY:
                OnRecievePropertyScriptEvent?.Invoke(data);
                break;
        }
    }

    void IRunnerListener.OnReliableProgress(Runner runner, PlayerRef sender, ReliableKey key, float progress)
    {
        // Blocks have a progress event of their own. Rotations, chests and scripts share one, so
        // its fraction starts again with each of these streams. Other kinds report nothing.
        if (key.D == SEND_BLOCKS_KEY)
            OnRecievePropertyBlocksProgress?.Invoke(progress);
        else if (key.D is SEND_ROTATIONS_KEY or SEND_CHESTS_KEY or SEND_SCRIPTS_KEY)
            OnRecievePropertyRotationsProgress?.Invoke(progress);
    }
}
