import { randomBytes, randomUUID } from 'node:crypto';
import type { Service } from '../Service';
import { DocumentStore } from '../storage/DocumentStore';
import { hash } from '../storage/hash';

const TOKEN_SECONDS = 3600;

interface Authorization {
  readonly redirect_uri: string;
  readonly scope: string;
  readonly code_challenge?: string | undefined;
}

/** What a user has allowed an application to do. Deleting it invalidates all tokens that were issued for it. */
export interface Grant {
  /** The e-mail address of the user's account at the provider. */
  readonly account: string;
  readonly scope: string;
}

interface Token {
  readonly grant: string;
  /** Absent for refresh tokens, which don't expire. */
  readonly endsAt?: number;
}

export interface CodeExchange {
  readonly code: string;
  readonly redirectUri?: string | undefined;
  readonly codeVerifier?: string | undefined;
}

const createSecret = () => randomBytes(24).toString('base64url');

/** The codes and tokens of a simulated OpenID provider. Only hashes of them are stored. */
export class OpenIdIssuer {
  private readonly _codes: DocumentStore<Authorization>;
  // Clients store their tokens, so these must outlive a restart.
  private readonly _grants: DocumentStore<Grant>;
  private readonly _tokens: DocumentStore<Token>;

  constructor(
    private readonly _service: Pick<Service, 'database' | 'records'>,
    private readonly _name: 'google-oidc' | 'microsoft-oidc' | 'microsoft-consumer-oidc',
  ) {
    this._codes = new DocumentStore(_service.database, `${_name}:code`);
    this._grants = new DocumentStore(_service.database, `${_name}:grant`);
    this._tokens = new DocumentStore(_service.database, `${_name}:token`);
  }

  createCode({ redirect_uri, scope, code_challenge }: Authorization): string {
    const code = createSecret();
    this._codes.save(this._name, hash(code), { redirect_uri, scope, code_challenge });
    return code;
  }

  /**
   * Returns the tokens of a new grant, or null if the code is invalid. A code is good once. `account` is the
   * account that the user has chosen.
   */
  exchangeCode({ code, redirectUri, codeVerifier }: CodeExchange, account: string) {
    const authorization = this._codes.find(hash(code))?.data;
    this._codes.delete(hash(code));
    const challenge = codeVerifier === undefined ? undefined : hash(codeVerifier);
    if (authorization?.redirect_uri !== redirectUri || authorization?.code_challenge !== challenge)
      return null;
    return authorization ? this.createGrant({ account, scope: authorization.scope }) : null;
  }

  createGrant(grant: Grant) {
    const id = randomUUID();
    this._grants.save(this._name, id, grant);
    return { ...this._createAccessToken(id, grant), refresh_token: this._issue({ grant: id }) };
  }

  /** Returns a new access token, or null if the user has withdrawn the grant. */
  refresh(refreshToken: string) {
    const token = this._tokens.find(hash(refreshToken))?.data;
    const grant = token && token.endsAt === undefined ? this._grants.find(token.grant)?.data : undefined;
    return token && grant ? this._createAccessToken(token.grant, grant) : null;
  }

  /** Returns what the access token allows, or null if it is unknown or has expired. */
  findGrant(accessToken: string): Grant | null {
    const token = this._tokens.find(hash(accessToken))?.data;
    if (!token?.endsAt || token.endsAt <= this._service.records.clock.now()) return null;
    return this._grants.find(token.grant)?.data ?? null;
  }

  /** Accepts an access token or a refresh token. */
  revoke(anyToken: string): void {
    const token = this._tokens.find(hash(anyToken))?.data;
    if (token) this._grants.delete(token.grant);
  }

  private _createAccessToken(grant: string, { scope }: Grant) {
    const endsAt = this._service.records.clock.now() + TOKEN_SECONDS * 1000;
    return {
      access_token: this._issue({ grant, endsAt }),
      token_type: 'Bearer',
      expires_in: TOKEN_SECONDS,
      scope,
    };
  }

  private _issue(token: Token): string {
    const secret = createSecret();
    this._tokens.save(this._name, hash(secret), token);
    return secret;
  }
}
