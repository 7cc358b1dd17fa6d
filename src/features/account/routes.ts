import type { RouteEntry } from '@/shell/route-entry'

const account: RouteEntry[] = [
  { path: '/accountInfo', component: () => import('./AccountInfoScreen.vue') },
  { path: '/change-password', component: () => import('./ChangePasswordScreen.vue') },
  {
    path: '/changeIPhone',
    component: () => import('./ChildFrame.vue'),
    children: [
      { path: 'bound-phone', component: () => import('./phone/BoundPhoneScreen.vue') },
      { path: 'change-phone', component: () => import('./phone/ChangePhoneScreen.vue') },
      { path: 'sure-code', component: () => import('./phone/PhoneCodeScreen.vue') },
    ],
  },
  {
    path: '/forget-password',
    component: () => import('./ChildFrame.vue'),
    children: [
      { path: 'user-name', component: () => import('./recovery/ForgetUserNameStep.vue') },
      { path: 'phone', component: () => import('./recovery/ForgetPhoneStep.vue') },
      { path: 'code', component: () => import('./recovery/ForgetCodeStep.vue') },
      { path: 'password', component: () => import('./recovery/ForgetNewPasswordStep.vue') },
    ],
  },
  { path: '/use-xy-test', component: () => import('./agreement/AgreementScreen.vue') },
]

export const enterprise: RouteEntry[] = [
  ...account,
  { path: '/user-yh-text', component: () => import('./agreement/AgreementScreen.vue') },
  { path: '/personal-information', component: () => import('./PersonalInformationScreen.vue') },
  { path: '/cancellation', component: () => import('./CancellationScreen.vue') },
]
export const manager: RouteEntry[] = account
export const dispatch: RouteEntry[] = account
