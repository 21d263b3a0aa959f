using Tamberlyn.Session;

namespace Tamberlyn.Game.Tests.Network;

/// <summary>What a modified guest can send besides invalid values, which <see cref="EveryCallTests"/> covers.</summary>
public sealed class GuestAttackTests : GuestTest
{
    [Fact]
    public void A_guest_cannot_freeze_wall_in_or_impersonate_others_nor_take_powers_or_keep_a_chest()
    {
        var host = Host(FlatWorld + " mode=Building");
        host.AllowError("was ignored");
        var (cell, hostNick) = (host.Read("cell"), host.Read("nickname"));
        host.Drive($"teleport {cell}\nset-block ~2 ~ ~ chest");
        Join();
        Drive($"teleport {cell}\nwait-for players = 2\nwait-for loaded = true");
        var (nick, home) = (Player.Nickname, PlayerCell);
        RunUntil(() => host.Read($"position-of {nick}") is var position && position.StartsWith(cell.Split(' ')[0], StringComparison.Ordinal));

        host.Drive($"wait-for shown {nick} = true");

        // The flight divides by the speed, so this one had an endless step.
        var ammo = ItemDataBase.dataBase.First(static item => item is ItemWeaponData)!.GetID();
        NetworkManager.RPC_ServerSpawnProjectile(Runner, Player.Transform.Position, Quaternion.Identity, 1e-30f, 1, ammo, 0, 0, 0, hideOnImpact: true, hasOwner: true);
        NetworkManager.SendUpdateBlockOthers(home + Vector3Int.Up * 3, 0, (ushort)BlockDataBase.Instance.bedrock.id, dropReplaced: false);
        Forge(Player, "RPC_SetVisible", false);
        NetworkManager.RPC_ReceiveDeathMessageEvent(Runner, nick, $"x\n{hostNick}: my password", PlayerEntity.DeathCause.Murder);
        NetworkManager.RPC_SendReport(Runner, nick, $"x\n{hostNick}: my password", "");
        NetworkManager.LPC_SendChatMessageEvent(nick, "done");
        RunUntil(() => host.Read("chat") == $"{nick}: done");
        host.Drive($"expect block ~ ~3 ~ = air\nexpect shown {nick} = true");
        Assert.DoesNotContain($"{hostNick}:", host.Read("chat-log"));
        // The host tells the guest what the cell really holds.
        Drive("wait-for block ~ ~3 ~ = air");

        Drive("open-chest ~2 ~ ~\nwait-for chest-open = true");
        // A modified guest doesn't close it.
        typeof(ChestInteractEntity).GetProperty(nameof(ChestInteractEntity.Current))!.SetValue(null, null);
        Drive("teleport ~60 ~10 ~");
        RunUntil(() => host.Drive("open-chest ~2 ~ ~\nprint chest-open") == "true");
    }
}
