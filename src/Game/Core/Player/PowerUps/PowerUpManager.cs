using System.Collections;
using System.Globalization;

namespace Tamberlyn.Game;

/// <summary>Runs the local player's power-up and shows its icon. It lives on the player's interface, and nothing of it is saved.</summary>
public sealed partial class PowerUpManager : Component
{
    static readonly VideoOffer videoOffer = new("power_up_ad", "PowerUps");

    /// <summary>Seconds between two choices.</summary>
    public float activationDelay = 300;

    /// <summary>Whether the running power-up may be chosen again before the delay has passed.</summary>
    public bool allowTimeAdd;

    /// <summary>The icon blinks for this many seconds before the end.</summary>
    public float flickerStartTime = 30;

    /// <summary>The change of the blinking icon's alpha per second.</summary>
    public float flickerDelta = 1;

    LocalPlayer player = null!;
    Image indicator = null!;
    Text timeText = null!;
    float activationTime = float.MinValue;
    Routine? routine;

    public static PowerUpManager? Instance => LocalPlayer.Instance?.playerInterface.Get<PowerUpManager>();

    /// <summary>The running power-up, or the last one if that was instant.</summary>
    public AbstractPowerUp? current { get; private set; }

    /// <param name="time">Shows how long the power-up still runs.</param>
    public void Init(LocalPlayer owner, Image icon, Text time) => (player, indicator, timeText) = (owner, icon, time);

    public bool CanActivate(AbstractPowerUp powerUp) => Time.Now > activationTime + activationDelay || allowTimeAdd && current?.id == powerUp.id;

    public bool CanActivateByCurrent() => current is null;

    /// <summary>Grants the power-up as the reward of a video, or tells the player how long to wait.</summary>
    public void TryActivate(AbstractPowerUp powerUp, Action onActivated)
    {
        if (!CanActivate(powerUp))
        {
            var texts = LocalizationManager.GetLocalizeData();
            DialogView.ShowDialog(texts.cantUsePowerUpTitle, SetMinSec(CanActivateByCurrent() ? texts.cantUseByTimer : texts.cantUseByActive)).Forget();
            return;
        }
        videoOffer.Watch(() =>
        {
            onActivated();
            SetActive(powerUp);
        });
    }

    /// <summary>Replaces {0} and {1} with the minutes and seconds until the next choice.</summary>
    public string SetMinSec(string text)
    {
        var seconds = (int)MathF.Round(activationTime + activationDelay - Time.Now);
        return text.Replace("{0}", (seconds / 60).ToString(CultureInfo.InvariantCulture)).Replace("{1}", (seconds % 60).ToString(CultureInfo.InvariantCulture));
    }

    public void SetActive(AbstractPowerUp powerUp)
    {
        (current, activationTime) = (powerUp, Time.Now);
        powerUp.Activate(player);
        if (powerUp.HasDuration)
            routine = StartRoutine(Run(powerUp));
    }

    IEnumerator Run(AbstractPowerUp powerUp)
    {
        indicator.Sprite = powerUp.EffectIcon;
        var shownSeconds = 0;
        for (var timer = powerUp.duration; timer > 0; timer -= Time.Delta)
        {
            // A triangle wave that starts opaque.
            var phase = Math.Max(Math.Min(flickerStartTime, powerUp.duration) - timer, 0) * flickerDelta;
            SetIndicatorAlpha(Math.Abs(phase % 2 - 1));
            if ((int)MathF.Ceiling(timer) is var seconds && seconds != shownSeconds)
                timeText.Value = $"{(shownSeconds = seconds) / 60}:{seconds % 60:00}";
            yield return null;
        }
        HideIndicator();
        current = null;
        powerUp.Deactivate(player);
    }

    void HideIndicator()
    {
        SetIndicatorAlpha(0);
        timeText.Value = "";
    }

    void SetIndicatorAlpha(float alpha) => indicator.Color = new Color(1, 1, 1, alpha);
}
