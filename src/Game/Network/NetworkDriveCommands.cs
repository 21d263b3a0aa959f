/*
 * Lets a drive act on and read multiplayer state: chat, block fills, chests, held items and the
 * local player's status. A command line is parsed into an action, and names or cells that depend
 * on the world are resolved only when that action runs. Values work alike, with getters that look
 * up the current objects on each read; many give null while an object is missing.
 */
namespace Tamberlyn.Game;

/// <summary>Drive commands and values for playing together; tools/drives/README.md lists them.</summary>
static class NetworkDriveCommands
{
    public static void Register()
    {
        // Needs a local player, whose nickname is read when the command runs.
        RegisterWithText("say TEXT", static text => NetworkManager.LPC_SendChatMessageEvent(PlayerEntity.Instance!.Nickname, text));
        RegisterWithText("console TEXT", static text => ConsoleManager.OnEnterCommand(text, isScript: false));
        DriveCommands.RegisterAction("fill X Y Z X Y Z BLOCK [STATE]", ReadFill);
        DriveCommands.RegisterAction("open-chest X Y Z", static line =>
        {
            var cell = line.Cell(1);
            return () => ChestInteractEntity.TryOpen(cell());
        });
        DriveCommands.RegisterAction("close-chest [ITEM] [COUNT]", ReadCloseChest);
        DriveValues.Register("nickname", static () => PlayerEntity.Instance?.Nickname);
        DriveValues.Register("user-id", static () => SessionManager.UserId);
        DriveValues.Register("admin", static () => NetworkManager.isAdmin);
        DriveValues.Register("muted", static () => NetworkManager.isMuted);
        // Gives only the newest line, or null when there is no view or no line yet.
        DriveValues.Register("chat", static () => PublicMessageView.Instance?.Lines is [.., var last] ? last.PlainText : null);
        DriveValues.Register("chat-log", static () => string.Join(" | ", PublicMessageView.Instance?.Lines.Select(static line => line.PlainText) ?? []));
        DriveValues.Register("call-load", static () => NetworkManager.Instance?.Runner?.PeakCallLoad is var (share, call) ? $"{share:F2} {call}" : null);
        DriveValues.Register("drops", static () => DropEntity.All.Count);
        DriveValues.Register("chest-open", static () => ChestInteractEntity.Current is not null);
        DriveValues.Register("chest", static line =>
        {
            var cell = line.Cell(1);
            // Reads the first slot only. A cell without a saved chest, a missing inventory and an
            // empty slot all give null.
            return () => WorldEntity.Instance?.chestSaveDictionary.GetValueOrDefault(cell())?.inventory?[0].ToSlot() is { } slot ? $"{slot.baseData!.Name} {slot.count}" : null;
        });
        DriveValues.Register("script", static line =>
        {
            var cell = line.Cell(1);
            return () => MechanismsSystem.Instance?.scripts.GetValueOrDefault(cell());
        });
        DriveValues.Register("held-by", static line =>
        {
            var nick = line.Word(1);
            return () => PlayerEntity.GetPlayerByNick(nick)?.holdGO.OrNull()?.Name;
        });
    }

    static void RegisterWithText(string usage, Action<string> action) => DriveCommands.RegisterAction(usage, line =>
    {
        var text = line.Word(1);
        return () => action(text);
    });

    static Action ReadFill(DriveLine line)
    {
        // Each cell takes three words, so the corners start at words 1 and 4, the block name is
        // word 7 and the optional state is word 8, with 0 as default.
        var (getMin, getMax, name, state) = (line.Cell(1), line.Cell(4), line.Word(7), (byte)line.Integer(8, 0));
        return () =>
        {
            // Air has its own id and skips the block search.
            var (min, max, id) = (getMin(), getMax(), (ushort)(name == "air" ? BlockDataBase.AirID : DriveArguments.FindBlock(name).GetID()));
            foreach (var cell in new CellBox(min, max))
                WorldGeneration.bulkUpdateBlocksInstant.AddBlock(cell, state, id);
            // Sends the shared batch filled above and empties it, so the next fill starts without
            // these cells.
            NetworkManager.SendBulkUpdateBlock(WorldGeneration.bulkUpdateBlocksInstant);
        };
    }

    static Action ReadCloseChest(DriveLine line)
    {
        // "close-chest" alone changes nothing inside; with only an item named, the count is 1.
        var (name, count) = (line.Count > 1 ? line.Word(1) : null, line.Integer(2, 1));
        return () =>
        {
            // Checked when the action runs, so an earlier command can still open the chest.
            var chest = ChestInteractEntity.Current ?? throw new DriveException("No chest is open");
            if (name is not null)
                chest.inventory.Update(SlotProvider.Create(DriveArguments.FindItemOrBlock(name), count), 0);
            ChestInteractEntity.TryClose();
        };
    }
}
