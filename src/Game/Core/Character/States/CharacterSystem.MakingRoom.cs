namespace Tamberlyn.Game;

/// <summary>Idle villagers keep out of a player's way: they stay at some distance, and don't stand between the player and a trader nearby.</summary>
public sealed partial class CharacterSystem
{
    const float PlayerSpaceRadius = 2;

    /// <summary>From how far a player comes to a trader, and half the width of the lane between the two that stays free.</summary>
    const float TradingDistance = 6, TradingLaneRadius = 0.8f;

    static readonly ServerState makeRoomState = new MakeRoomState();

    /// <summary>Whether it stands in a player's way, or with its next step would.</summary>
    static bool MustMakeRoom(Character character) => character.stepAsideTime < Time.Now && !character.data.IsHostile
        && IsInPlayersWay(character.IsPathFinished ? character.Position : character.Position + Steering.DirectionTo(character.Position, character.targetPoint));

    static bool IsInPlayersWay(Vector3 point)
    {
        if (PlayerEntity.GetClosestAlivePlayerToPoint(point)?.Transform.Position is not { } player || MathF.Abs(player.Y - point.Y) > PlayerSpaceRadius)
            return false;
        var offset = (point - player) with { Y = 0 };
        if (offset.LengthSquared() < PlayerSpaceRadius * PlayerSpaceRadius)
            return true;
        if (offset.LengthSquared() >= TradingDistance * TradingDistance)
            return false;
        foreach (var trader in characters.Active)
            if (trader is { visualState: CharacterState.Trader, data.tradeDatabase: not null } && IsInLane(offset, (trader.Position - player) with { Y = 0 }))
                return true;
        return false;
    }

    /// <param name="offset">The horizontal offset of a point from the player.</param>
    /// <param name="toTrader">That of the trader.</param>
    static bool IsInLane(Vector3 offset, Vector3 toTrader)
    {
        var share = Vector3.Dot(offset, toTrader) / toTrader.LengthSquared();
        return toTrader.LengthSquared() < TradingDistance * TradingDistance && share is > 0 and < 1 && Vector3.Distance(offset, toTrader * share) < TradingLaneRadius;
    }

    /// <summary>Walks away from the player, or past them if there is no room.</summary>
    sealed class MakeRoomState : WanderState
    {
        const float Distance = 3;

        protected override void Enter(Character character)
        {
            var player = PlayerEntity.GetClosestAlivePlayerToPoint(character.Position)?.Transform.Position ?? character.Position;
            if (!character.TryStepAside(player, Distance, character.stats.ClampToArea, IsInPlayersWay))
                base.Enter(character);
        }
    }
}
