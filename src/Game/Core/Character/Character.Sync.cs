namespace Tamberlyn.Game;

public sealed partial class Character
{
    /// <summary>Detects changes on the master and sends them: movement to the peers nearby, the rest to all.</summary>
    public sealed class Sync(Character character)
    {
        /// <summary>Distant peers get the position this often, so that they can take over as master.</summary>
        const float HardSyncSeconds = 30;

        bool isScaryTarget;
        PlayerEntity? targetPlayer;
        BotController? targetBot;
        AgentMotion sentMotion;
        float motionTime;
        float hardSyncTime = Time.Now + Random.Shared.NextSingle() * HardSyncSeconds;

        /// <summary>A first target alone is no change.</summary>
        bool TargetIsNotTargetPlayer => targetPlayer is not null && targetPlayer != character.targetPlayer || targetBot is not null && targetBot != character.targetBot;

        /// <summary>Called in every physics step.</summary>
        public void TrySendNetworkData()
        {
            if (character.entity is not { Runner.IsOnline: true } entity)
                return;
            if (isScaryTarget != character.isScaryTarget || TargetIsNotTargetPlayer)
                entity.SetCharacterTargetPlayerAllLPC();
            // Its questions may still wait behind those about a crowd.
            if (character.targetPlayer is { IsMine: false } victim && victim != targetPlayer)
                entity.SendSpawnedData(victim.GetPlayer());
            (isScaryTarget, targetPlayer, targetBot) = (character.isScaryTarget, character.targetPlayer, character.targetBot);
            var motion = AgentMotion.Capture(character, (int)character.visualState);
            if (motion.IsDue(sentMotion, Time.Now - motionTime))
            {
                (sentMotion, motionTime) = (motion, Time.Now);
                entity.SyncMotionLPC(motion);
            }
            if (Time.Now >= hardSyncTime)
                HardSyncPosition();
        }

        public void HardSyncPosition()
        {
            hardSyncTime = Time.Now + HardSyncSeconds;
            character.entity.OrNull()?.TeleportCharacterAtPointBroadcastLPC(character.Position);
        }

        /// <summary>Tells all peers the current state. Call it after changing the state from outside.</summary>
        public void SyncConfigBehaviour() => character.entity.OrNull()?.SyncConfigBehaviourLPC();
    }
}
