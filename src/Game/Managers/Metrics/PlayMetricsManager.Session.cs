namespace Tamberlyn.Game;

public sealed partial class PlayMetricsManager
{
    /// <summary>The clocks of the current run. Times are in whole seconds.</summary>
    public sealed class SessionMetrics
    {
        public string mapName = "";

        DateTimeOffset sessionStartTime = TimeManager.Now;
        DateTimeOffset? playStartTime;

        /// <summary>Null while the game is in the background.</summary>
        DateTimeOffset? lastSavedSessionTime = TimeManager.Now;

        /// <summary>Since the game last gained focus.</summary>
        public int SessionTime => GetSecondsSince(sessionStartTime);

        /// <summary>Since the last world was entered; 0 before the first.</summary>
        public int PlayTime => GetSecondsSince(playStartTime);

        public void SetPlayData(string map) => (mapName, playStartTime) = (map, TimeManager.Now);

        /// <summary>The foreground time since the previous call.</summary>
        public int TakeUnsavedSessionTime()
        {
            var seconds = GetSecondsSince(lastSavedSessionTime);
            if (lastSavedSessionTime is not null)
                lastSavedSessionTime = TimeManager.Now;
            return seconds;
        }

        public void Suspend() => lastSavedSessionTime = null;

        public void Resume() => lastSavedSessionTime = sessionStartTime = TimeManager.Now;

        static int GetSecondsSince(DateTimeOffset? time) => (int)Math.Max((TimeManager.Now - time)?.TotalSeconds ?? 0, 0);
    }
}
