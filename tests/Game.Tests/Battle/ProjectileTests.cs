namespace Wardens.Game.Tests;

public sealed class ProjectileTests : FieldTest
{
    /// <summary>The foes stand two units apart, the first at 5; with "isFallen" he falls before the projectile arrives. "hit" names the foes in the order in which
    /// they are hit, and after "seconds" the projectile is gone. Bullets and chains strike once more at their end.</summary>
    [Theory]
    [InlineData("Arrow", 3, false, "1", 0.3)]
    [InlineData("Arrow", 3, true, "", 0.3)]
    [InlineData("Bomb", 1, false, "1", 0.8)]
    [InlineData("Leap", 4, false, "1233241", 0.9)]
    [InlineData("Leap", 1, false, "11", 0.5)]
    [InlineData("Straight", 2, false, "11", 0.5)]
    public void Each_type_of_projectile_hits_its_targets_in_order_and_in_time(string projectile, int foes, bool isFallen, string hit, double seconds)
    {
        Write("Projectiles", """
            <Projectile Name="Straight" Type="Bullet" Speed="10"/>
            <Projectile Name="Arrow" Type="Guide" Speed="16"/>
            <Projectile Name="Bomb" Type="Cannon" Speed="9" Angle="45" Radius="1"/>
            <Projectile Name="Leap" Type="Chain" Speed="14" Radius="4" AttackCount="3"/>
            """);
        znProjectileManager.Instance.Init();
        var (archer, order) = (Spawn(Captain, 0), "");
        var enemies = Enumerable.Range(0, foes).Select(i => Spawn(Marauder, 5 + 2 * i)).ToList();
        foreach (var enemy in enemies) enemy.cbDamage = (actor, _) => order += enemies.IndexOf(actor) + 1;
        // No other fighter strikes meanwhile.
        znCharacterManager.Instance.AllStop(true);

        var shot = znXmlDocument.Parse("shot", $"""<AnimationEvent Type="Attack" ProjectileKey="{projectile}"/>""")!;
        var hitInfo = new znDamageInfo();
        archer.info.GetDamage(hitInfo, true);
        var flying = znProjectileManager.Instance.CreateProjectile(new()
        {
            attacker = archer, target = enemies[0],
            eventData = (znAttackEventProcess)znAIEventLoader.Load(shot)!, damageInfo = hitInfo,
        })!;
        Game.App.Step();
        Game.App.Step();
        if (isFallen) enemies[0].info.SendDead();
        var start = Game.App.Clock.Now;
        Game.App.Run(() => !flying.Node.Active, 4);
        Assert.Equal(hit, order);
        Assert.Equal(seconds, Game.App.Clock.Now - start, 0.25);
        Assert.DoesNotContain(Game.Lines, line => !line.Contains("GT_"));
    }
}
