namespace Tamberlyn.Game;

/// <summary>Idle villagers keep out of a player's way: they stay at some distance, and don't stand between the player and a trader nearby.</summary>
public sealed partial class CharacterSystem
{
    const float PlayerSpaceRadius = 2;

    /// <summary>From how far a player comes to a trader, and half the width of the lane between the two that stays free.</summary>
    const float TradingDistance = 6, TradingLaneRadius = 0.8f;

    /// <summary>How long a villager who makes room, or who was spoken to, is left to it.</summary>
    internal const float MakeRoomSeconds = 1.5f;

    static readonly ServerState makeRoomState = new MakeRoomState();

    /// <summary>Whether it stands in a player's way, or with its next step would.</summary>
    static bool MustMakeRoom(Character character) => character.makeRoomTime < Time.Now && !character.data.IsHostile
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

        static readonly float[] turns = [0, 45, -45, 90, -90, 135, -135];

        protected override void Enter(Character character)
        {
            character.makeRoomTime = Time.Now + MakeRoomSeconds;
            var player = PlayerEntity.GetClosestAlivePlayerToPoint(character.Position)?.Transform.Position ?? character.Position;
            var away = Steering.Normalize((character.Position - player) with { Y = 0 });
            foreach (var turn in turns)
            {
                var direction = Vector3.Transform(away, Angles.FromEuler(0, turn, 0));
                character.FindWaypointsToTargetPoint(character.stats.ClampToArea(character.Position + direction * Distance), isStraight: true);
                if (!IsInPlayersWay(character.PathEnd))
                    return;
            }
            base.Enter(character);
        }
    }
}
