/*
 * Registers the drive commands that change the local player's look or pose, and the values that
 * report what is seen of a player. Each command first reads its words from the line and returns an
 * action that does the work later. Values about a named player go through RegisterForPlayer, which
 * finds the player anew at each read.
 */
namespace Tamberlyn.Game;

/// <summary>Drive commands and values for what is seen of a player; tools/drives/README.md lists them.</summary>
static class AvatarDriveCommands
{
    public static void Register()
    {
        DriveCommands.RegisterAction("wear PRODUCT", static line =>
        {
            var id = line.Word(1);
            // The product is looked up when the action runs, not when the line is parsed.
            return () => Wear(FindProduct(id) ?? throw new DriveException($"there is no look '{id}'"));
        });
        DriveCommands.RegisterAction("pose PARAMETER [off]", static line =>
        {
            var name = Enum.TryParse(line.Word(1), out PlayerEntity.ModelBool parsed) ? parsed : throw line.Error($"'{line.Word(1)}' is not an animator parameter");
            // Without a third word the count is 2 and the parameter is set to true; a third word,
            // such as off, sets it to false.
            return () => DriveArguments.Local.SetModelBoolNetworked(name, line.Count < 3);
        });
        DriveValues.Register("view", static () => LocalPlayer.Instance?.viewState);
        // The var pattern only names the look; empty ids are left out of the result.
        RegisterForPlayer("look-of", static player => player.Look is var look
            ? string.Join(' ', ((string[])[look.Skin, look.Eyes, look.Hair, look.HairColor, look.Shirt, look.Pants, look.Gloves, look.Shoes, look.Cloak, look.Hat])
                .Where(static id => !string.IsNullOrEmpty(id))) : null);
        RegisterForPlayer("armor-of", static player => string.Join(' ', player.WornArmor.OfType<ItemArmorsData>().Select(static piece => piece.Name)));
        RegisterForPlayer("shown", static player => player.isModelTurnedOn);
        RegisterForPlayer("position-of", static player => player.Transform.Position);
        RegisterForPlayer("animation-of", static player => player.animator.model!.GetState().Name);
        RegisterForPlayer("name-tag-of", static player => player.playerNick.SceneObject.ActiveSelf ? ForeignText.RemoveMarks(player.playerNick.Text) : null);
        RegisterForPlayer("bubble-of", static player => player.messageBubble.Message);
    }

    static void RegisterForPlayer(string name, Func<PlayerEntity, object?> read) => DriveValues.Register(name, line =>
    {
        var nick = line.Word(1);
        // Gives null while there is no such player, so a read may come before that player joins.
        return () => (nick == "me" ? PlayerEntity.Instance : PlayerEntity.GetPlayerByNick(nick)) is { } player ? read(player) : null;
    });

    static CharacterProductData? FindProduct(string id) => PlayerSaveUtil.LookKeys.SelectMany(PlayerSaveUtil.GetProducts).FirstOrDefault(product => product.id == id);

    static void Wear(CharacterProductData product)
    {
        // Must come first, because the update publishes the look that it loads from the store.
        PlayerSaveUtil.SetEquippedItem(product);
        PlayerEntity.Instance?.LPC_UpdatePlayerSkin();
    }
}
