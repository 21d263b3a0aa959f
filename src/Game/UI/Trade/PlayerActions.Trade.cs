/*
 * Opens the trade menu for a living character whose data has a trade database; in any other case
 * isTrading keeps the caller's value.
 */
namespace Tamberlyn.Game;

public sealed partial class PlayerActions
{
    partial void OpenTrade(CharacterEntity character, ref bool isTrading)
    {
        if (character.character is not { isDead: false, data: { tradeDatabase: { } goods } trader })
            return;
        isTrading = true;
        player.playerInterface.ShowTradeMenu(goods, _ => ForeignText.Isolate(character.OrNull()?.characterSMR.GetNickLabel() ?? trader.GetTranslatedTitle()));
        trader.audio.Audio_Talk(character.Transform.Position);
    }
}
