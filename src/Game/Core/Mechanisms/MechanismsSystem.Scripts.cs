using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Command blocks and their scripts. A script is one console line.</summary>
public sealed partial class MechanismsSystem
{
    public const int MaxScriptLength = 64;

    /// <summary>Whoever joins downloads all scripts, and players can write them without end.</summary>
    public const int MaxScripts = 10_000;

    const char ZeroWidthSpace = '\u200B';

    readonly Dictionary<Vector3Int, string> _scripts = [];

    public IReadOnlyDictionary<Vector3Int, string> scripts => _scripts;

    /// <summary>
    /// Stores or replaces the script on this peer, cut to <see cref="MaxScriptLength"/>. Cells outside the world are ignored, and so are
    /// further cells once there are <see cref="MaxScripts"/>.
    /// </summary>
    public void AddScript(string? script, Vector3Int position)
    {
        if (!BlockUtil.IsOutsideWorld(position) && (_scripts.Count < MaxScripts || _scripts.ContainsKey(position)))
            _scripts[position] = NetworkString.Truncate(script, MaxScriptLength);
    }

    /// <summary>The line that a script runs once it is stored.</summary>
    public static string GetCommandLine(string? script) => NetworkString.Truncate(script, MaxScriptLength).Trim(ZeroWidthSpace);

    /// <summary>On the master, also removes it for the other players.</summary>
    public void RemoveScript(Vector3Int position)
    {
        if (_scripts.Remove(position) && NetworkManager.IsMasterClient)
            NetworkManager.RPC_RemoveScriptData(HubRunner, position);
    }

    internal void ClearScripts() => _scripts.Clear();

    /// <summary>The scripts by world cell index.</summary>
    public (int Index, string Text)[] GetScriptsSave() => [.. _scripts.Select(static pair => (BlockUtil.GetIndexByWorldPosition(pair.Key), pair.Value))];

    /// <summary>Adds the scripts of a <see cref="GetScriptsSave"/>.</summary>
    public void LoadScripts((int Index, string Text)[] saved)
    {
        foreach (var (index, script) in saved)
            AddScript(script, BlockUtil.GetWorldPositionByIndex(index));
    }

    void TryTriggerCommandBlock(Vector3Int cell)
    {
        var isOwnSignal = sender == NetworkManager.Instance?.LocalPlayer;
        if (isOwnSignal)
            TryExecuteCommandBlockRpc(HubRunner, cell);
        if (!_scripts.TryGetValue(cell, out var script))
            return;
        if (isOwnSignal)
            ConsoleManager.OnEnterCommand(GetCommandLine(script), isScript: true);
        else if (PlayerEntity.GetPlayerByRef(sender) is { } guest)
            ConsoleManager.RunForGuest(GetCommandLine(script), guest);
    }

    /// <summary>Plays the sound.</summary>
    [RemoteCall(To.All, From = From.Anyone, Rate = Rate.Action)]
    private static partial void TryExecuteCommandBlockRpc(Runner? runner, Vector3Int cell);

    static void OnTryExecuteCommandBlockRpc(Vector3Int cell, CallInfo call)
    {
        if (BlockProvider.Get(cell) == BlockDataBase.CommandBlockID && NetworkManager.AllowsEffect(call))
            PlayActivationSound(BlockDataBase.Instance.commandBlock, cell);
    }
}
